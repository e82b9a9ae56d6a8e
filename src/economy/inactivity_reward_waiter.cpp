/*
 * Checks on each frame whether profile, cars and screen are ready, then hands out the reward once.
 */
#include "economy/inactivity_reward_waiter.h"

#include "cars/car_database.h"
#include "economy/notification_manager.h"
#include "profile/player_profile.h"
#include "ui/attention.h"

COMPONENT(InactivityRewardWaiter)

void InactivityRewardWaiter::OnFrame() {
  if (!PlayerProfile::Active() || !CarDatabase::IfThere() || !CarDatabase::Instance().Ready() ||
      !Attention::IsFreeForNews())
    return;
  NotificationManager::Active().DoRewardGive(InactivityReward, NewTierReward);
  // Removes the whole object, so the reward isn't given again.
  Destroy(Owner());
}
