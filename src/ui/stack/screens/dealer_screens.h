// The dealer's.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define DEALER_SCREENS(SCREEN) \
  SCREEN(Showroom, 10) \
  SCREEN(Manufacturer, 16) \
  SCREEN(ShowroomFreeCam, 19) \
  SCREEN(ShowroomCutscene, 74) \
  SCREEN(ShowroomFeatureCarCutscene, 77) \
  SCREEN(ShowroomManufacturerFeatureCarCutscene, 81)
// clang-format on

SCREEN_NAMES(DEALER_SCREENS)
