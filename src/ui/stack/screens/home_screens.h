// Home, options and what is read there.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define HOME_SCREENS(SCREEN) \
  SCREEN(Achievements, 1) \
  SCREEN(Options, 8) \
  SCREEN(Stats, 11) \
  SCREEN(Credits, 20) \
  SCREEN(Legal, 24) \
  SCREEN(LevelUp, 25) \
  SCREEN(Home, 27) \
  SCREEN(SocialInvite, 30) \
  SCREEN(KeyRemapping, 70) \
  SCREEN(OwnAchievements, 83) \
  SCREEN(OwnRecords, 84)
// clang-format on

SCREEN_NAMES(HOME_SCREENS)
