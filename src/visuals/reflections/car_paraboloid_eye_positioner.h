// On the eye of a car's reflections: slides it along the car towards the camera, so that the end that is seen
// mirrors what really stands beside it.
#pragma once

#include "engine/object/component.h"

class CarParaboloidEyePositioner : public Component {
 public:
  int OffsetAmount = 4;

 private:
  void OnCreate() override { mStartPosition = Owner()->LocalPosition(); }
  void OnFrame() override;
  void OnDisable() override { Owner()->SetLocalPosition(mStartPosition); }

  Vector3 mStartPosition{0};

  FIELDS(Component, OffsetAmount)
};
