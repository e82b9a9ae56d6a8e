// The panel with the figures of the car that is shown.
#pragma once

class CarInfoUI {
 public:
  static CarInfoUI* Instance() { return nullptr; }
  void ShowCarStats(bool /*show*/) {}
};
