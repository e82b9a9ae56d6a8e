// What the seasons say about a car that is one of their prizes.
//
// STAND-IN: there are no seasons, so no car is a prize, and all can be had.
#pragma once

class CarInfo;

class SeasonUtilities {
 public:
  static bool CanCarBeUnlockedBySeason(const CarInfo& /*car*/) { return true; }
  static bool IsCarCurrentSeasonPrize(const CarInfo& /*car*/) { return false; }
  static bool IsCarPastSeasonPrize(const CarInfo& /*car*/) { return false; }
};
