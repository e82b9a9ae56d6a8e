// The strips behind the menus' tiles.
#pragma once

#include "engine/object/component.h"

class MenuBackground : public Component {
 public:
  void SetAnimOffsetPosition(Vector3 /*offset*/) {}
  void SetUpperHideAmount(float /*amount*/) {}
};
