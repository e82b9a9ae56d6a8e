// Swings its object to and fro, also while the game is paused.
#pragma once

#include "engine/object/component.h"

class RotationPingPong : public Component {
 public:
  Vector3 RotSpeed{0};   // radians of the swing in a second
  Vector3 RotAmount{0};  // degrees to either side

 private:
  void OnFrame() override;

  FIELDS(Component, RotSpeed, RotAmount)
};
