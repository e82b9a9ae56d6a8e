// Offers of several things together.
//
// STAND-IN: the text of its asset is thrown away, and nobody listens for cars that are given.
#pragma once

#include "assets/configuration_asset_loader.h"

class BundleOfferDatabase : public ConfigurationAssetLoader {
 public:
  BundleOfferDatabase() : ConfigurationAssetLoader("BundleOfferConfiguration") {}
  static BundleOfferDatabase& Instance() {
    static BundleOfferDatabase database;
    return database;
  }
  void ProcessEventAssetDataString(const std::string&) override {}
  bool ShowPopupIfValid() { return false; }
};
