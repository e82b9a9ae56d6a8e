// The deliveries on their way to the player.
#pragma once

#include <string>

#include "economy/arrival.h"

class ArrivalManager {
 public:
  static ArrivalManager& Instance() {
    static ArrivalManager manager;
    return manager;
  }
  // Null when there is none.
  Arrival* GetArrivalForCar(const std::string& carDBKey);
  Arrival* GetArrivalForUpgrade(const std::string& carDBKey, eUpgradeType type);
};
