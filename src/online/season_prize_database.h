// What the seasons of online races pay.
//
// STAND-IN: the text of its asset is thrown away.
#pragma once

#include "assets/configuration_asset_loader.h"

class SeasonPrizeDatabase : public ConfigurationAssetLoader {
 public:
  SeasonPrizeDatabase() : ConfigurationAssetLoader("Prizes", VexaAssetTypes::prizes) {}
  static SeasonPrizeDatabase& Instance() {
    static SeasonPrizeDatabase database;
    return database;
  }
  void ProcessEventAssetDataString(const std::string&) override {}
};
