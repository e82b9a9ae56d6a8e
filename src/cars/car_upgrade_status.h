// How far one kind of upgrade has come on one car: levels from 0 (stock) to 5.
#pragma once

#include <array>

#include "cars/car_upgrade_data.h"

struct CarUpgradeStatus {
  int levelOwned = 0;
  int levelFitted = 0;

  bool operator==(const CarUpgradeStatus&) const = default;
  void VisitFields(FieldVisitor& fields) {  // as profiles store them
    fields("lvlo", levelOwned)("lvlf", levelFitted);
  }

  using All = std::array<CarUpgradeStatus, CarUpgradeData::NUM_UPGRADETYPES>;  // by eUpgradeType

  // A loved car comes with a fixed set of levels.
  static int LovedLevel(eUpgradeType type);
  static void SetupLovedCarUpgrades(All& upgrades);
  static void UpgradeCarToLoved(All& upgrades);  // leaves what is fitted at that level or above
  static bool IsCarLovedOrBetter(const All& upgrades);
};
