// How one of the game's drivers drives: element of the career data.
#pragma once

#include <string>

#include "engine/base/reflect.h"

struct AIDriverData {
  std::string AIDriverDBKey;
  float TargetLaunchRPM = 5000;              // held on the start line...
  float LaunchRPMVariation = 500;            // ...within so much to either side
  float RPMFromPeakPowerAtGearChange = 300;  // changes up so long before peak power
  float ReactionTime = 0.2f;                 // carried along; nobody reads it
  float FirstGearLimitChangeUpPercent =
      80;  // of first gear's top speed, at which wheels that spun at the launch hold
  std::string Name;
  std::string NumberPlateString;  // empty: one of the pool, another each time

  RECORD(AIDriverDBKey, TargetLaunchRPM, LaunchRPMVariation, RPMFromPeakPowerAtGearChange, ReactionTime,
         FirstGearLimitChangeUpPercent, Name, NumberPlateString)
};
