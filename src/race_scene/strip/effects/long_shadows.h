// The long shadows that a low sun draws beside the cars. Each car has a flat piece of ground on which its outline is
// drawn as the sun sees it, with whatever of the other car hides the sun there too. The ground lies at height 0.
#pragma once

#include <array>

#include "engine/draw/render_target.h"
#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class Light;
class MeshRenderer;
class RaceCompetitor;

class LongShadows : public Component {
 public:
  Ref<Light> Sun;  // far away

 private:
  struct Shadow {
    Ref<MeshRenderer> OnGround;
    Asset<RenderTarget> Outlines;
    Vector2 From{0}, Size{0};  // what it covers of the picture that the sun has of the strip, in metres
  };

  void OnCreate() override;
  void OnDraw(Camera& camera) override;
  void LieBeside(const RaceCompetitor& competitor, Shadow& shadow) const;
  void DrawOutlines(const Shadow& shadow) const;
  Vector2 SeenFromSun(Vector3 place) const;

  std::array<Shadow, 2> mShadows;  // the player's, and the opponent's
  Asset<Material> mOutline;
  Vector3 mAside{1, 0, 0}, mAway{0, 0, 1}, mUpwards{0, 1, 0};  // on the ground; and in the sun's picture
  float mLength = 1;                                          // metres of shadow for a metre of that picture

  FIELDS(Component, Sun)
};
