// The shop, and fuel.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define SHOP_SCREENS(SCREEN) \
  SCREEN(Shop, 12) \
  SCREEN(ShopOverview, 28) \
  SCREEN(GetMoreFuel, 33) \
  SCREEN(FuelUpgradeShop, 82)
// clang-format on

SCREEN_NAMES(SHOP_SCREENS)
