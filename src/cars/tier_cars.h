// The default car and the boss's car of each tier, by their keys.
#pragma once

#include <string_view>

#include "cars/physics/e_car_tier.h"
#include "engine/base/lists.h"

struct TierCars {
  const char* DefaultCars[5];
  const char* BossCars[5];
  const char* Fallback;  // the default car of what is no tier

  const char* GetDefaultCarForTier(eCarTier tier) const {
    const auto number = static_cast<size_t>(tier);
    return number < std::size(DefaultCars) ? DefaultCars[number] : Fallback;
  }
  const char* GetTierBossCarName(eCarTier tier) const {  // empty for what is no tier
    const auto number = static_cast<size_t>(tier);
    return number < std::size(BossCars) ? BossCars[number] : "";
  }
  bool IsBossCar(std::string_view key) const { return IsAmong(key, BossCars); }
};
