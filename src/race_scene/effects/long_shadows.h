// The long shadows that a low sun draws beside the cars. Each is a flat piece of ground with the car's outline on it, as
// the sun sees that. The ground lies at height 0.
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
    Asset<RenderTarget> Outline;
    Vector2 From{0}, Size{0};  // what it covers of the picture that the sun has of the strip, in metres
    Matrix4 DrawnPose{0};      // of the car's body, when the outline was drawn
  };

  void OnCreate() override;
  void OnDraw(Camera& camera) override;
  void ForgetOutlines();
  void LieBeside(const RaceCompetitor& competitor, Shadow& shadow) const;
  void DrawOutline(const RaceCompetitor& competitor, Shadow& shadow) const;
  Vector2 SeenFromSun(Vector3 place) const;

  std::array<Shadow, 2> mShadows;  // the player's, and the opponent's
  Asset<Material> mPlain;
  Vector3 mAside{1, 0, 0}, mAway{0, 0, 1}, mUpwards{0, 1, 0};  // on the ground; and in the sun's picture
  float mLength = 1;                                           // metres of shadow for a metre of that picture

  FIELDS(Component, Sun)
};
