// Loads what things cost. CurrencyDatabase answers the questions.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "cars/currency_data.h"

// Ties the asset "Currencies" to its record. The one instance is made at the first call and holds
// the prices in use.
class CurrencyConfigurationDatabase : public ConfigurationDatabase<CurrencyConfiguration> {
 public:
  CurrencyConfigurationDatabase() : ConfigurationDatabase("Currencies") {}
  static CurrencyConfigurationDatabase& Instance() {
    static CurrencyConfigurationDatabase database;
    return database;
  }
};
