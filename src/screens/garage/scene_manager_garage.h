// The garage: the player's car, and the cameras around it.
#pragma once

class SceneManagerGarage {
 public:
  static SceneManagerGarage* Instance() { return nullptr; }  // null outside the garage

  // The car in the garage is there, and has no paint that changes with the light.
  bool ShowsCarWithoutFlipPaint() const { return false; }
};
