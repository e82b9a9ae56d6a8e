// The map, the story, and what a race has brought.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define CAREER_SCREENS(SCREEN) \
  SCREEN(CareerModeMap, 2) \
  SCREEN(HighStakesChallenge, 34) \
  SCREEN(HighStakesFinished, 35) \
  SCREEN(RaceResults, 38) \
  SCREEN(RaceRewards, 39) \
  SCREEN(CrewProgression, 44) \
  SCREEN(PreCrewProgression, 45) \
  SCREEN(TierUnlocked, 46)
// clang-format on

SCREEN_NAMES(CAREER_SCREENS)
