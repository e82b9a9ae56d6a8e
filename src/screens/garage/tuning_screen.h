// Sells and fits upgrades.
#pragma once

#include "data/car_upgrade_data.h"
#include "ui/vexa_screen.h"

class TuningScreen : public VexaScreen {
 public:
  // What it shows when it opens: this kind, at the level that is owned or at the next one.
  static inline eUpgradeType StartScreenOn = eUpgradeType::ENGINE;
  static inline bool StartScreenOnCurrentOwned = false;

  void GoViewUpgrade(eUpgradeType type) { StartScreenOn = type; }
};
