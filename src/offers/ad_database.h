// The rules for adverts and videos, as the game was given them.
#pragma once

#include "core/configuration_asset_loader.h"
#include "offers/ad_configuration.h"

class AdDatabase : public ConfigurationDatabase<AdConfiguration> {
 public:
  AdDatabase() : ConfigurationDatabase("AdConfiguration") {}
  static AdDatabase& Instance() {
    static AdDatabase database;
    return database;
  }

  // Null when nothing is said about it.
  const VideoForRewardConfiguration* GetConfiguration(VideoForRewardConfiguration::eRewardID id) const;
  bool IsEnabled(VideoForRewardConfiguration::eRewardID id) const;
};
