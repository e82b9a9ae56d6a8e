/*
 * Finds an upgrade by type and level; level 1 is stored as 0.
 */
#include "data/car_info.h"

const CarUpgradeData* CarInfo::Upgrade(eUpgradeType type, int level) const {
  for (const CarUpgradeData& upgrade : AvailableUpgradeData)
    if (upgrade.UpgradeType == type && upgrade.UpgradeLevel == level - 1) return &upgrade;
  return nullptr;
}
