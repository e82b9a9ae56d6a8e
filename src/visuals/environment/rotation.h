// Keeps its object turning about its own axes.
#pragma once

#include "engine/object/component.h"

class Rotation : public Component {
 public:
  Vector3 Rot{0};  // degrees in a second

 private:
  void OnFrame() override;

  FIELDS(Component, Rot)
};
