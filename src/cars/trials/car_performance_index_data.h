// What a performance index stands for: the quarter-mile time of each hundred, and the range of each tier. The numbers
// that hold, for every car, stand in content/car_rules.json.
#pragma once

#include <array>

#include "cars/physics/e_car_tier.h"

struct CarPerformanceIndexData {
  // Seconds; they fall as the index rises.
  float PP100Time = 0, PP200Time = 0, PP300Time = 0, PP400Time = 0, PP500Time = 0, PP600Time = 0;
  float PP625Time = 9, PP700Time = 8, PP800Time = 5.9f;
  // Both limits belong to the tier.
  int Tier1LowerLimit = 0, Tier1HigherLimit = 0;
  int Tier2LowerLimit = 0, Tier2HigherLimit = 0;
  int Tier3LowerLimit = 0, Tier3HigherLimit = 0;
  int Tier4LowerLimit = 0, Tier4HigherLimit = 0;
  int Tier5LowerLimit = 0, Tier5HigherLimit = 0;

  RECORD(PP100Time, PP200Time, PP300Time, PP400Time, PP500Time, PP600Time, PP625Time, PP700Time, PP800Time,
         Tier1LowerLimit, Tier1HigherLimit, Tier2LowerLimit, Tier2HigherLimit, Tier3LowerLimit,
         Tier3HigherLimit, Tier4LowerLimit, Tier4HigherLimit, Tier5LowerLimit, Tier5HigherLimit)

  struct Range {
    int Lower, Higher;
  };
  std::array<Range, 5> TierRanges() const {
    return {{{Tier1LowerLimit, Tier1HigherLimit},
             {Tier2LowerLimit, Tier2HigherLimit},
             {Tier3LowerLimit, Tier3HigherLimit},
             {Tier4LowerLimit, Tier4HigherLimit},
             {Tier5LowerLimit, Tier5HigherLimit}}};
  }
};
