// Offers of several things together.
#pragma once

#include "core/configuration_asset_loader.h"

class BundleOfferDatabase : public ConfigurationAssetLoader {
 public:
  BundleOfferDatabase() : ConfigurationAssetLoader("BundleOfferConfiguration") {}
  static BundleOfferDatabase& Instance() {
    static BundleOfferDatabase database;
    return database;
  }
  void ProcessEventAssetDataString(const std::string&) override {}
};
