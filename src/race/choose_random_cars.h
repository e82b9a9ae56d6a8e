// Picks the car of a daily battle: one that the player doesn't have, if possible, and not one of the last
// three.
#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "data/cars/car_info.h"

class ChooseRandomCars {
 public:
  using Cars = std::vector<const CarInfo*>;

  // Cars that come with a later season are left out; the seasons answer.
  // STAND-IN: there are no seasons to answer, so every car counts as unlocked.
  static inline std::function<bool(const CarInfo&)> CanCarBeUnlockedBySeason = [](const CarInfo&) {
    return true;
  };

  std::string ChooseDriverBattleCar(eCarTier tier);
  const CarInfo* GetRandomDriverBattleCarExcludingLastTime(const Cars& cars);
  static Cars RemoveExcludedCars(Cars cars);

 private:
  static Cars CandidatesOf(eCarTier tier);  // and of the one above

  std::deque<std::string> mLastChosenDriverBattleCars;
};
