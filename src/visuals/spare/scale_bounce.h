// Lets its object swell and shrink back, once each time it is switched on.
// Would be used by a template with something to be noticed.
#pragma once

#include "engine/object/component.h"

class ScaleBounce : public Component {
 public:
  float BounceSpeed = 4;     // bounces in a second
  float BounceScale = 0.2f;  // by how much it grows

 private:
  void OnCreate() override { mInitialScale = Owner()->LocalScale(); }
  void OnEnable() override { mLeft = 1; }
  void OnFrame() override;

  Vector3 mInitialScale{1};
  float mLeft = 0;  // of the bounce

  FIELDS(Component, BounceSpeed, BounceScale)
};
