// What the small shop offers when money runs short.
//
// STAND-IN: the text of its asset is thrown away.
#pragma once

#include "assets/configuration_asset_loader.h"

class MiniStoreDatabase : public ConfigurationAssetLoader {
 public:
  MiniStoreDatabase() : ConfigurationAssetLoader("MiniStoreConfiguration") {}
  static MiniStoreDatabase& Instance() {
    static MiniStoreDatabase database;
    return database;
  }
  void ProcessEventAssetDataString(const std::string&) override {}
};
