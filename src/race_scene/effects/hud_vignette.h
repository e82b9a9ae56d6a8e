// Closes the picture in from its edges as the player runs down the strip, and opens it again behind the line.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class HUDVignette : public Component {
 public:
  // 0 for its Min look and 1 for its Max look, after so many metres of a race of that length.
  float ShareAt(float distance, float raceDistance) const;

  float MinRacePercent = 0, MaxRacePercent = 1;  // the part of the race in which it closes in
  float MinScale = 2, MaxScale = 2, MinPower = 3, MaxPower = 3;
  float MinRadiusX = 0.5f, MaxRadiusX = 0.5f, MinRadiusY = 1, MaxRadiusY = 1;
  float TestRacePercent = 0;  // in place of the player's, unless 0
  Ref<SceneObject> Left, Right;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void FitScreen();

  Asset<Material> mMaterial;

  FIELDS(Component, MinRacePercent, MaxRacePercent, MinScale, MaxScale, MinPower, MaxPower, MinRadiusX,
         MaxRadiusX, MinRadiusY, MaxRadiusY, TestRacePercent, Left, Right)
};
