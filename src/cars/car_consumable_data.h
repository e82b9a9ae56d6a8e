// The part of text ids that names a member of the race team, as in
// TEXT_MULTI_CONSUMABLES_BUYSCREEN_TYRES_TITLE.
#pragma once

#include "cars/e_car_consumables.h"

struct CarConsumableData {
  static constexpr const char* UpgradeTypeStrings[] = {"ENGINE", "NITROUS", "TYRES", "PRAGENT", "WHOLETEAM"};

  static const char* GetTextIDForConsumable(eCarConsumables type) {
    return UpgradeTypeStrings[static_cast<size_t>(type)];
  }
};
