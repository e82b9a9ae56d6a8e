#include "platform/ios_events.h"

#include "data/game_data_database.h"
#include "data/social_database.h"
#include "profile/player_profile_manager.h"

void iOSEvents::PauseApp() {
  ApplicationWillResignActiveEvent();
  ApplicationDidEnterBackgroundEvent();
}
void iOSEvents::ResumeApp() {
  ApplicationWillEnterForegroundEvent();
  ApplicationDidBecomeActiveEvent();
}

void iOSEvents::fbDidLogin() {
  fbDidLoginEvent();
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile || !profile->FacebookSSORewardAllowed) return;
  const bool isRewardKnown = GameDataDatabase::Instance().Ready();
  profile->AddGold(isRewardKnown ? SocialDatabase::SocialData().FacebookSSOReward : 1);
  profile->FacebookSSORewardAllowed = false;
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
}
