// Prize cards and prize cars.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define PRIZES_SCREENS(SCREEN) \
  SCREEN(DerevADurad, 58) \
  SCREEN(PrizeList, 59) \
  SCREEN(PrizePieceGive, 60) \
  SCREEN(SportsPack, 64)
// clang-format on

SCREEN_NAMES(PRIZES_SCREENS)
