// Fills the tank again as time goes by.
#pragma once

class FuelManager {
 public:
  static FuelManager& Instance() {
    static FuelManager manager;
    return manager;
  }
  int CurrentMaxFuel() const { return 10; }
};
