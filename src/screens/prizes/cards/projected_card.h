// A card that turns in perspective before a camera that has none: its mesh is made of flat grids, whose points
// it projects itself. Its object never turns.
#pragma once

#include "engine/draw/mesh.h"
#include "engine/object/component.h"

class Material;

class ProjectedCard : public Component {
 public:
  void SetAlpha(float alpha);

  float Width = 0.2f, Height = 0.3f;
  float CarSpriteWidth = 0.2f, CarSpriteHeight = 0.1f;
  Vector3 WorldRotation{0}, LocalRotation{0};  // in degrees: how it lies, and its own spin
  float Scale = 1, F = 1;
  Vector2 Offset{0};

 protected:
  struct Grid {
    Vector2 Size;
    float Z;
    uint32_t Columns = 4, Rows = 5;
  };
  Grid CarSpriteGrid() const { return {{CarSpriteWidth, CarSpriteHeight}, -0.001f, 3, 3}; }
  void SetGrids(const std::vector<Grid>& grids);  // one for each material, in their order
  void UpdateFakeRotation();

  Material& Look(size_t index) const;
  // That of the car's photo which the player gets next. Returns its number, from 1.
  static int ShowNextPiece(Material& carSprite, const std::string& carDBKey);

 private:
  std::vector<Vector3> mPoints;

  FIELDS(Component, Width, Height, CarSpriteWidth, CarSpriteHeight, WorldRotation, LocalRotation, Scale, F,
         Offset)
};
