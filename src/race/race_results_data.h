// The result of one car in one race.
#pragma once

#include <vector>

#include "cars/physics/e_car_tier.h"
#include "cars/physics/gear_change_logic.h"

struct RaceResultsData {
  // Who is behind by less than can be read has won, too.
  static bool IsWin(float time, float rivalsTime) { return time - rivalsTime < 0.001f; }

  bool IsWinner = false;
  float RaceTime = 0;  // seconds
  float TopRaceSpeedMPH = 0;
  std::vector<float> SpeedMileStones;
  float SpeedWhenCrossingFinishLine = 0;  // mph
  float Nought60Time = 0;                 // -1 when the car never got there
  float Nought100Time = 0;
  float WheelSpinDistance = 0;  // metres
  int FinishGear = 0;
  int NumberOfChanges = 0;  // and so many of them were rated...
  int NumberOfEarlyChanges = 0;
  int NumberOfGoodChanges = 0;
  int NumberOfOptimalChanges = 0;
  int NumberOfLateChanges = 0;
  bool GreatLaunch = false;
  GearChangeRating Launch = GearChangeRating::NotSet;
  bool UsedNitrous = false;
  bool HadBoostNitrousAvailable = false;
  eCarTier CarTierEnum = eCarTier::TIER_1;
  int PerformancePotential = 0;
  int EventID = 0;
};
