// When the seasons of online races are.
//
// STAND-IN: the text of its asset is thrown away.
#pragma once

#include "assets/configuration_asset_loader.h"

class SeasonEventDatabase : public ConfigurationAssetLoader {
 public:
  SeasonEventDatabase() : ConfigurationAssetLoader("Seasons", VexaAssetTypes::seasons) {}
  static SeasonEventDatabase& Instance() {
    static SeasonEventDatabase database;
    return database;
  }
  void ProcessEventAssetDataString(const std::string&) override {}
};
