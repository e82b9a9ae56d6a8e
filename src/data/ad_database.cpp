#include "data/ad_database.h"

#include "engine/base/lists.h"
#include "platform/base_platform.h"

using Video = VideoForRewardConfiguration;

const Video* AdDatabase::GetConfiguration(Video::eRewardID id) const {
  const auto& videos = Configuration.VideoForRewardConfiguration;
  return FindBy(videos, &Video::RewardID, id);
}
bool AdDatabase::IsEnabled(Video::eRewardID id) const {
  const Video* video = GetConfiguration(id);
  return video && video->Enabled;
}

template <class T>
static const T* OfThisStore(const std::vector<T>& list) {
  return FindBy(list, &T::AppStore, BasePlatform::ActivePlatform().GetTargetAppStore());
}

const OfferWallConfiguration* AdDatabase::GetOfferWallConfiguration() const {
  return OfThisStore(Configuration.OfferWallConfiguration);
}
OfferWallConfiguration::eProvider AdDatabase::GetOfferWallProvider() const {
  const OfferWallConfiguration* wall = GetOfferWallConfiguration();
  return wall ? wall->Provider : OfferWallConfiguration::eProvider::None;
}

const AdDatabase::PPE::Engagement* AdDatabase::GetPPEConfiguration(PPE::eEngagement engagement) const {
  const PPE* store = OfThisStore(Configuration.PayPerEngagementConfiguration);
  if (!store) return nullptr;
  return FindBy(store->Engagements, &PPE::Engagement::Engagement, engagement);
}
AdDatabase::PPE::eProvider AdDatabase::GetPPEProvider(PPE::eEngagement engagement) const {
  const PPE::Engagement* found = GetPPEConfiguration(engagement);
  return found ? found->Provider : PPE::eProvider::None;
}
std::string AdDatabase::GetPPEEngagementID(PPE::eEngagement engagement) const {
  const PPE::Engagement* found = GetPPEConfiguration(engagement);
  return found ? found->ID : "";
}

std::string AdDatabase::GetAdSpace(const std::string& provider, const std::string& space) const {
  const auto found = Configuration.AdProviderConfiguration.find(provider);
  return found == Configuration.AdProviderConfiguration.end() ? ""
                                                              : found->second.GetAdUnitIDForAdSpace(space);
}
