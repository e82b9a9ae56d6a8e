// The workshop, its upgrades and paints.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define GARAGE_SCREENS(SCREEN) \
  SCREEN(Workshop, 5) \
  SCREEN(CarSelect, 13) \
  SCREEN(Tuning, 14) \
  SCREEN(LiveryCustomise, 15) \
  SCREEN(Mechanic, 23) \
  SCREEN(Customise, 31) \
  SCREEN(NumberPlate, 32) \
  SCREEN(WorkshopCutscene, 73) \
  SCREEN(PaintCustomise, 76) \
  SCREEN(WorkshopFeatureLiveryCutscene, 78)
// clang-format on

SCREEN_NAMES(GARAGE_SCREENS)
