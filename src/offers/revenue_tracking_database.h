// How purchases are counted.
#pragma once

#include "assets/configuration_asset_loader.h"

class RevenueTrackingDatabase : public ConfigurationAssetLoader {
 public:
  RevenueTrackingDatabase() : ConfigurationAssetLoader("RevenueTracking") {}
  static RevenueTrackingDatabase& Instance() {
    static RevenueTrackingDatabase database;
    return database;
  }
  // The base class hands over the text of the asset, and this override drops it: nothing of it is
  // kept.
  void ProcessEventAssetDataString(const std::string&) override {}
};
