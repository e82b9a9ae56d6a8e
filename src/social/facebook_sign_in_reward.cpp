// A profile's first sign-in to Facebook brings gold.
#include "career/social_database.h"
#include "engine/base/at_start.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "race/game_data_database.h"

static void Reward() {
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile || !profile->Sharing().FacebookSSORewardAllowed) return;
  const bool isRewardKnown = GameDataDatabase::Instance().Ready();
  // The amount can be read only once the database is ready; until then a single piece of gold is
  // paid.
  profile->AddGold(isRewardKnown ? SocialDatabase::SocialData().FacebookSSOReward : 1);
  // Cleared along with the payment, so the next login on this profile stops at the check above.
  profile->Sharing().FacebookSSORewardAllowed = false;
}

AT_START {
  iOSEvents::AfterFbDidLoginEvent.Add(&Reward);
}
