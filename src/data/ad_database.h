// The rules for adverts and videos, as the game was given them.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "data/ad_configuration.h"

class AdDatabase : public ConfigurationDatabase<AdConfiguration> {
 public:
  AdDatabase();
  static AdDatabase& Instance();

  // Null when nothing is said about it.
  const VideoForRewardConfiguration* GetConfiguration(VideoForRewardConfiguration::eRewardID id) const;
  bool IsEnabled(VideoForRewardConfiguration::eRewardID id) const;

  // Of the store that the game came from; null when nothing is said about it.
  const OfferWallConfiguration* GetOfferWallConfiguration() const;
  OfferWallConfiguration::eProvider GetOfferWallProvider() const;
  using PPE = PayPerEngagementConfiguration;
  const PPE::Engagement* GetPPEConfiguration(PPE::eEngagement engagement) const;
  PPE::eProvider GetPPEProvider(PPE::eEngagement engagement) const;
  std::string GetPPEEngagementID(PPE::eEngagement engagement) const;

  // What a service calls an occasion; empty when it doesn't know it.
  std::string GetAdSpace(const std::string& provider, const std::string& space) const;
};
