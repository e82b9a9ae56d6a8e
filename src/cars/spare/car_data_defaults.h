// A second set of default and boss cars. The catalogue has its own, and the game goes by that one.
// Would be used by whoever needs a car for each tier without asking the catalogue.
#pragma once

#include "cars/tier_cars.h"

struct CarDataDefaults {
  static constexpr const char* DefaultCarAssetName = "MiniCooperS";
  static constexpr TierCars Cars{
      {"MiniCooperS", "DodgeChargerRT", "BMWM3Coupe", "FordGT", "AudiR8V10LMS"},
      {"MiniCooperSBoss", "Nissan370ZBoss", "BMWM3CoupeBoss", "ChevroletCorvetteZR1Boss", "AudiR8V10LMSBoss"},
      DefaultCarAssetName};

  static const char* GetDefaultCarForTier(eCarTier tier) { return Cars.GetDefaultCarForTier(tier); }
  static const char* GetTierBossCarName(eCarTier tier) { return Cars.GetTierBossCarName(tier); }
  static bool IsBossCar(std::string_view key) { return Cars.IsBossCar(key); }
};
