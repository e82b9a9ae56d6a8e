/*
 * Answers from the loaded advert configuration: videos are found by their reward, occasions by
 * service and then by name. Nothing is kept besides that configuration.
 */
#include "data/ad_database.h"

#include "engine/base/lists.h"

using Video = VideoForRewardConfiguration;

AdDatabase::AdDatabase() : ConfigurationDatabase("AdConfiguration") {}

AdDatabase& AdDatabase::Instance() {
  static AdDatabase database;
  return database;
}

const Video* AdDatabase::GetConfiguration(Video::eRewardID id) const {
  const auto& videos = Configuration.VideoForRewardConfiguration;
  return FindBy(videos, &Video::RewardID, id);
}
bool AdDatabase::IsEnabled(Video::eRewardID id) const {
  const Video* video = GetConfiguration(id);
  // A video without a configuration counts as switched off.
  return video && video->Enabled;
}

std::string AdDatabase::GetAdSpace(const std::string& provider, const std::string& space) const {
  // With find, unlike operator[], an unknown service isn't added to the map.
  const auto found = Configuration.AdProviderConfiguration.find(provider);
  return found == Configuration.AdProviderConfiguration.end() ? ""
                                                              : found->second.GetAdUnitIDForAdSpace(space);
}
