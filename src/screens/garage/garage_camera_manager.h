// The camera that looks at the player's car.
#pragma once

class GarageCameraManager {
 public:
  static GarageCameraManager* Instance() { return nullptr; }
  void SwitchToUnZoomed() {}
  bool IsZoomedIn() const { return false; }
};
