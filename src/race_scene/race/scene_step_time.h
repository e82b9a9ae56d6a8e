// While it lives, a step of the physics is as long as the scene's, which slow motion shortens. Whatever runs
// a race off-line meanwhile or afterwards still finds the standard step.
#pragma once

#include "cars/physics/car_physics.h"

class SceneStepTime {
 public:
  SceneStepTime();
  ~SceneStepTime() { CarPhysics::StepTime = mBefore; }
  SceneStepTime(const SceneStepTime&) = delete;
  SceneStepTime& operator=(const SceneStepTime&) = delete;

 private:
  float mBefore;
};
