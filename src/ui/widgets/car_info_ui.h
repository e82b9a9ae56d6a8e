// The panel with the figures of the car that is shown.
#pragma once

#include <string>

class CarInfoUI {
 public:
  static CarInfoUI* Instance() { return nullptr; }
  void ShowCarStats(bool /*show*/) {}
  void SetCurrentCarIDKey(const std::string& /*carDBKey*/) {}
};
