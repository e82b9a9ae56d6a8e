// The garage: the player's car, and the cameras around it.
//
// STAND-IN: there is no garage, and so no instance.
#pragma once

#include "engine/object/object.h"

class SceneManagerGarage : public PlainObject {
 public:
  static Ref<SceneManagerGarage> Instance() { return nullptr; }  // null outside the garage

  // The car in the garage is there, and has no paint that changes with the light.
  bool ShowsCarWithoutFlipPaint() const { return false; }
};
