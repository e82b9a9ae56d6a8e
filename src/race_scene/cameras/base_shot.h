// One shot of a sequence: behaviours that work out the camera together, in their order.
#pragma once

#include "race_scene/cameras/base_behaviour.h"

class BaseShot : public Component {
 public:
  void Activate();
  bool OnUpdate(CameraState& result);  // true while it runs
  float TimeToEnd() const;

  std::vector<Ref<BaseBehaviour>> Behaviours;  // left out: those of its object, as they are written

 private:
  CameraState mCameraState;

  FIELDS(Component, Behaviours)
};
