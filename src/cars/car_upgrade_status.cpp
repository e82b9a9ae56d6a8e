/*
 * Holds the levels of a loved car and sets, raises or checks a car's upgrades against them.
 */
#include "cars/car_upgrade_status.h"

#include <algorithm>

int CarUpgradeStatus::LovedLevel(eUpgradeType type) {
  static constexpr int kLevels[] = {1, 2, 2, 0, 4, 5, 2};  // by eUpgradeType
  const auto number = static_cast<size_t>(type);
  // A type beyond the table, such as NOT_SET, gives 0.
  return number < std::size(kLevels) ? kLevels[number] : 0;
}

void CarUpgradeStatus::SetupLovedCarUpgrades(All& upgrades) {
  for (size_t type = 0; type < upgrades.size(); type++)
    upgrades[type].levelOwned = upgrades[type].levelFitted = LovedLevel(static_cast<eUpgradeType>(type));
}

// Owned and fitted rise separately: an engine owned at 3 and fitted at 0 ends as 3 and 1.
void CarUpgradeStatus::UpgradeCarToLoved(All& upgrades) {
  for (size_t type = 0; type < upgrades.size(); type++) {
    auto& [levelOwned, levelFitted] = upgrades[type];
    const int loved = LovedLevel(static_cast<eUpgradeType>(type));
    levelOwned = std::max(levelOwned, loved);
    levelFitted = std::max(levelFitted, loved);
  }
}

// Judges by what is owned, so taking an upgrade off does not change the answer.
bool CarUpgradeStatus::IsCarLovedOrBetter(const All& upgrades) {
  for (size_t type = 0; type < upgrades.size(); type++)
    if (upgrades[type].levelOwned < LovedLevel(static_cast<eUpgradeType>(type))) return false;
  return true;
}
