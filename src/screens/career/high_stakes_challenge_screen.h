// Offers the race for a boss's car.
#pragma once

#include "data/e_car_tier.h"

class HighStakesChallengeScreen {
 public:
  static inline eCarTier TierForChallenge =
      eCarTier::TIER_1;  // the tier whose boss offers it, or is being raced
};
