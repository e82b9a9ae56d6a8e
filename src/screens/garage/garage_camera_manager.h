// The camera that looks at the player's car.
//
// STAND-IN: there is no camera, and so no instance.
#pragma once

#include "engine/object/object.h"

class GarageCameraManager : public PlainObject {
 public:
  static Ref<GarageCameraManager> Instance() { return nullptr; }
  void SwitchToUnZoomed() {}
  bool IsZoomedIn() const { return false; }
};
