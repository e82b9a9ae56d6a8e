// The numbers of online races, as the game was given them.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "data/multiplayer_configuration.h"

class MultiplayerDatabase : public ConfigurationDatabase<MultiplayerConfiguration> {
 public:
  MultiplayerDatabase() : ConfigurationDatabase("Multiplayer") {}
  static MultiplayerDatabase& Instance() {
    static MultiplayerDatabase database;
    return database;
  }

  void ProcessEventAssetDataString(const std::string& assetDataString) override;
};
