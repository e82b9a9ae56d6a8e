// The numbers of online races, as the game was given them.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "data/multiplayer_configuration.h"

class MultiplayerDatabase : public ConfigurationDatabase<MultiplayerConfiguration> {
 public:
  MultiplayerDatabase();
  static MultiplayerDatabase& Instance();

  void ProcessEventAssetDataString(const std::string& assetDataString) override;
};
