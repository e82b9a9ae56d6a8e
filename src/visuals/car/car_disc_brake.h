// A brake steers with its wheel, and doesn't spin with it.
#pragma once

#include "engine/object/component.h"

class CarDiscBrake : public Component {
 public:
  Ref<SceneObject> Wheel;  // under the same parent

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  float mPitch = 0;

  FIELDS(Component, Wheel)
};
