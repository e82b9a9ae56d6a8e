// The player's cars, to choose one.
#pragma once

#include <string>

class CarSelectScreen {
 public:
  static inline std::string OnLoadCar;  // the car that it shows when it opens
};
