// Picks the car of a daily battle: one that the player doesn't have, if possible, and not one of the last
// three.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "cars/car_info.h"

class ChooseRandomCars {
 public:
  using Cars = std::vector<const CarInfo*>;

  std::string ChooseDriverBattleCar(eCarTier tier);
  const CarInfo* GetRandomDriverBattleCarExcludingLastTime(const Cars& cars);
  static Cars RemoveExcludedCars(Cars cars);

 private:
  static Cars CandidatesOf(eCarTier tier);  // and of the one above

  std::deque<std::string> mLastChosenDriverBattleCars;
};
