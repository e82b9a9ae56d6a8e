// What the rules about cars and races ask the player's profile, and tell it. The profile fills these in when
// it is made; without one, nobody owns anything.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "cars/car_upgrade_setup.h"

struct HiredHelp {
  bool Engine = false, Nitrous = false, Tyres = false, PRAgent = false;
};

struct PlayerCars {
  // The set-up of the current car, with its key: the profile's own object, so that later changes reach a
  // race, too.
  static inline std::function<std::shared_ptr<CarUpgradeSetup>()> CurrentCarUpgradeSetup = [] {
    return std::make_shared<CarUpgradeSetup>();
  };
  static inline std::function<bool(const std::string& carDBKey)> IsOwned = [](const std::string&) {
    return false;
  };
  static inline std::function<HiredHelp()> ActiveHelp = [] { return HiredHelp(); };
  static inline std::function<void()> DoDailyBattle = [] {};  // counts one
  // A run has graded the car that the player drives (seconds, index). To be stored only when the key is that
  // of his current car: he may have driven a lent one.
  static inline std::function<void(const std::string& carDBKey, float quarterMileTime, int ppIndex)>
      CarGraded = [](const std::string&, float, int) {};
};
