// The panel with the figures of the car that is shown.
//
// STAND-IN: there is no panel, and so no instance.
#pragma once

#include <string>

#include "engine/object/object.h"

class CarInfoUI : public PlainObject {
 public:
  static Ref<CarInfoUI> Instance() { return nullptr; }
  void ShowCarStats(bool /*show*/) {}
  void SetCurrentCarIDKey(const std::string& /*carDBKey*/) {}
};
