// What stands in for a screen, and those of starting and testing.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define SYSTEM_SCREENS(SCREEN) \
  SCREEN(Invalid, 0) \
  SCREEN(Splash, 26) \
  SCREEN(PopUp, 36) \
  SCREEN(Dummy, 37) \
  SCREEN(Pause, 40) \
  SCREEN(FancyDebug, 43) \
  SCREEN(DebugChangeBranch, 47) \
  SCREEN(DeviceNotSupported, 75)
// clang-format on

SCREEN_NAMES(SYSTEM_SCREENS)
