// What the products beside money give, and whether they are on offer.
//
//   int minutes = IAPDatabase::Instance().Configuration.UnlimitedFuelMinutes;
#pragma once

#include "assets/configuration_asset_loader.h"
#include "economy/iap_configuration.h"

class IAPDatabase : public ConfigurationDatabase<IAPConfiguration> {
 public:
  IAPDatabase();
  static IAPDatabase& Instance();

  bool ShouldShowWholeTeamConsumable() const {
    return Configuration.WholeTeamConsumableActive && Configuration.WholeTeamConsumableMinutes > 0;
  }
  bool IsUnlimitedFuelAvailable() const {
    return Configuration.UnlimitedFuelActive && !Configuration.UnlimitedFuelProductCode.empty();
  }
  std::string GetGasTankProductCode() const;  // empty without one
};
