// A profile's first sign-in to Facebook brings gold.
#include "data/game_data_database.h"
#include "data/social_database.h"
#include "engine/base/at_start.h"
#include "platform/ios_events.h"
#include "profile/player_profile_manager.h"

// Pays once per profile: the flag is cleared together with the payment, so a later sign-in returns
// early. Without a profile nothing is paid and no flag is used up.
static void Reward() {
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile || !profile->FacebookSSORewardAllowed) return;
  // The amount is read only from a database that is ready; until then the reward is 1 gold.
  const bool isRewardKnown = GameDataDatabase::Instance().Ready();
  profile->AddGold(isRewardKnown ? SocialDatabase::SocialData().FacebookSSOReward : 1);
  profile->FacebookSSORewardAllowed = false;
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
}

AT_START {
  iOSEvents::AfterFbDidLoginEvent.Add(&Reward);
}
