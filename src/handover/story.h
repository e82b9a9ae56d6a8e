// What the crews' story and the rules of its races leave for each other.
#pragma once

#include "cars/e_car_tier.h"

struct StoryHandover {
  // The tier whose boss offers the race for his car, or is being raced. Whoever opens the challenge writes it.
  eCarTier TierForChallenge = eCarTier::TIER_1;
  bool HasWonChallenge = false;  // whoever opens the screen after the race writes both
  bool TryGotoRace = false;  // the shop sets it when super nitrous was just bought; the challenge clears it
  // Leaving the credits leads to that race. A story writes it, and the credits clear it.
  bool OnBackDoChallenge = false;
};

namespace Handover {
inline StoryHandover Story;
}
