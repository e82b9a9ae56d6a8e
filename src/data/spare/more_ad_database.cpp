// Walls of offers and adverts that pay for each engagement.
// Would be used by an edition with adverts, for which a provider is named.
#include "data/ad_database.h"

#include "engine/base/lists.h"
#include "platform/base_platform.h"

// Finds the offer wall and the paid engagements meant for the app store this game runs for. The
// store's entry is picked first, and an engagement is then searched for within it. The pointers
// returned lead into Configuration, so they mustn't be kept once it changes.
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
  // Null means either that the store has no entry or that its entry lacks this engagement; the two
  // getters below turn both cases into None or an empty ID.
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
