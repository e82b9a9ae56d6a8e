// The rewards for coming back, and the notifications that promise them.
#include <algorithm>

#include "career/race_event_query.h"
#include "career/social_database.h"
#include "core/wait_clock.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/inactivity_reward_waiter.h"
#include "economy/notification_manager.h"
#include "engine/base/at_start.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"
#include "race/race_event_database.h"
#include "ui/popups/pop_up_manager.h"

namespace {

// Made by CheckForInactivityStartup and destroyed by DoRewardGive; HaveLaunchedWaiter is set and
// cleared along with it.
Ref<SceneObject> gWaiter;

const SocialData& Rules() {
  return SocialDatabase::SocialData();
}

bool AreRulesLoaded() {
  return GameDataDatabase::Instance().Ready() && RaceEventDatabase::Instance().Ready();
}

// Both rewards ask this first. Without a profile, or before the race data is loaded, the answer is
// no and the rules are not read at all.
bool HasRacedEnough() {
  const PlayerProfile* profile = PlayerProfile::Active();
  return profile && AreRulesLoaded() &&
         profile->RacesSinceLastInactivityReward >= Rules().NumberRacesRequiredInactivityReward;
}

bool IsInactivityRewardDue() {
  return NotificationManager::CanGetInactivityReward() &&
         WaitClock::Now() >= Player().NextInactivityNotificationTime;
}

void OnTakeReward() {
  NotificationManager::LockCounters(false);
}

// The counters were locked before the money was added. When the pop-up cannot be shown nobody will
// press its button, so they are released at once; otherwise they would go on showing the old sums.
void Welcome(int cash, int gold) {
  PopUp popUp = PopUp::Named("Social/WelcomeBack");
  popUp.FillBody(CurrencyUtils::GetCostStringBrief(cash, gold));
  popUp.ConfirmAction = popUp.KillAction = &OnTakeReward;
  if (!PopUpManager::Instance()->TryShowPopUp(popUp)) OnTakeReward();
}

}  // namespace

// Who closes or minimises the game while it starts is saved before anybody can tell what is due to him.
AT_START {
  PlayerProfile::InactivityCounts.Add(+[](PlayerProfile& player) {
    // Before the data is ready nothing counts as earned, so the commit below would put a time far
    // in the future over a reward that is already due.
    if (!AreRulesLoaded()) return;
    player.NextInactivityNotificationTime = NotificationManager::Active().CommitInactivityNotification();
    NotificationManager::Active().UpdateNewTierInactivityNotification();
  });
}

// ---- After three days

bool NotificationManager::CanGetInactivityReward() {
  return HasRacedEnough() && Player().NumberInactivityRewardsGiven < Rules().MaxNumberInactivityRewards;
}

int NotificationManager::SecondsTilNextInactivityReward() {
  // The largest int, some 68 years of seconds, stands for no reward in sight.
  return CanGetInactivityReward() ? TimeForInactivityReward : TimeFarInFuture;
}

// A little before the notification, so that who follows it at once finds his reward.
DateTime NotificationManager::NextInactivityReward() {
  // The notification comes after 259200 seconds, the reward is due after 259190.
  constexpr int kEarlier = 10;
  return WaitClock::Now().AddSeconds(SecondsTilNextInactivityReward() - kEarlier);
}

// A reward that is due stays so: the game saves as it starts, before anybody has looked for it.
DateTime NotificationManager::CommitInactivityNotification() {
  // Planning anew here would move the due time three days on with the save, and
  // CheckForInactivityStartup would then find nothing to give.
  if (IsInactivityRewardDue()) return InactivityRewardDue = Player().NextInactivityNotificationTime;
  Schedule({ID_INACTIVITY, "TEXT_NOTIFICATIONS_NOTPLAYEDFORAWHILE",
            "TEXT_NOTIFICATIONS_NOTPLAYEDFORAWHILE_ACTION", Group::INACTIVITY},
           SecondsTilNextInactivityReward());
  return InactivityRewardDue = NextInactivityReward();
}

// ---- After a new tier

bool NotificationManager::CanGetNewTierInactivityReward() {
  if (!HasRacedEnough() || !Rules().NewTierInactivity.Enabled) return false;
  const PlayerProfile& player = Player();
  const eCarTier unlocked = RaceEventQuery::HighestUnlockedClass();
  // The stored tier is one above the last one rewarded: after a reward at class 2 it is 3, so
  // class 2 fails and class 3 passes. Who owns a car above his unlocked class gets nothing.
  return static_cast<int>(unlocked) >= player.LastTierGivenNewTierInactivityReward &&
         player.GetHighestCarTierOwned() <= unlocked &&
         player.NumberNewTierInactivityRewardsGiven < Rules().NewTierInactivity.MaxRewards;
}

int NotificationManager::SecondsTilNextNewTierInactivityReward() {
  if (!CanGetNewTierInactivityReward()) return TimeFarInFuture;
  // Counted in 64 bits, since 3600 times the hours no longer fits an int from 596524 hours on; 168
  // hours give 604800 seconds.
  return static_cast<int>(
      std::min<int64_t>(int64_t{3600} * Rules().NewTierInactivity.HoursBeforeTrigger, TimeFarInFuture));
}

DateTime NotificationManager::CommitNewTierInactivityNotification() {
  const int seconds = SecondsTilNextNewTierInactivityReward();
  Schedule({ID_NEW_TIER_INACTIVITY, "TEXT_7DAY_CREW_LEAVE_NOTIFICATION",
            "TEXT_NOTIFICATIONS_NOTPLAYEDFORAWHILE_ACTION", Group::NEW_TIER_INACTIVITY},
           seconds);
  return WaitClock::Now().AddSeconds(seconds);
}

// When no reward is possible the reminder goes, but the stored time stays;
// CheckForInactivityStartup asks the same question again before it gives anything. Enough races
// since the last reset begin the countdown afresh: with the mark at 40 and 10 races required, from
// 50 on. Otherwise reminder and time stay as they are.
void NotificationManager::UpdateNewTierInactivityNotification() {
  if (!CanGetNewTierInactivityReward())
    FindMatchRemoveID(ID_NEW_TIER_INACTIVITY);
  else if (Player().RacesEntered >= Player().RacesCompletedAtLastNewTierInactivityReset +
                                        Rules().NewTierInactivity.RequiredRacesBetween)
    ResetNewTierInactivityReward();
}

void NotificationManager::ResetNewTierInactivityReward() {
  PlayerProfile& player = Player();
  player.RacesCompletedAtLastNewTierInactivityReset = player.RacesEntered;
  player.NextNewTierInactivityNotificationTime = CommitNewTierInactivityNotification();
}

// ---- He is back

void NotificationManager::CheckForInactivityStartup() {
  // These two come before the early return, so they also happen without a profile or while a
  // waiter is under way.
  ClearNotificationNumber();
  ClearWrongLanguageNotifications();
  const PlayerProfile* profile = PlayerProfile::Active();
  if (HaveLaunchedWaiter || !profile) return;
  const DateTime now = WaitClock::Now();
  InactivityRewardWaiter::InactivityReward = IsInactivityRewardDue();
  InactivityRewardWaiter::NewTierReward =
      now >= profile->NextNewTierInactivityNotificationTime && CanGetNewTierInactivityReward();
  if (!InactivityRewardWaiter::InactivityReward && !InactivityRewardWaiter::NewTierReward) return;
  HaveLaunchedWaiter = true;
  gWaiter = new SceneObject("InactivityRewardWaiter");
  gWaiter->KeepAcrossScenes();
  gWaiter->Add<InactivityRewardWaiter>();
}

void NotificationManager::DoRewardGive(bool inactivity, bool newTier) {
  Destroy(std::exchange(gWaiter, nullptr));
  HaveLaunchedWaiter = false;
  PlayerProfile& player = Player();
  // Both counts change before the call of InactivityCounts, whose handler plans the next reward
  // from them. With the old race count the reward could still look due, keep its time and be given
  // again.
  player.RacesSinceLastInactivityReward = 0;
  ++player.NumberInactivityRewardsGiven;
  PlayerProfile::InactivityCounts(player);
  const int gold = inactivity ? CurrencyDatabase::PlayAgainReward(player.GetHighestCarTierOwned()) : 0;
  const int cash = newTier ? SocialDatabase::GetCashRewardForNewTierInactivity() : 0;
  // Locked before the sums change, or the counters would show the new money before the pop-up has
  // explained it.
  LockCounters(true);
  player.AddCash(cash);
  player.AddGold(gold);
  if (newTier) {
    player.LastTierGivenNewTierInactivityReward =
        static_cast<int>(RaceEventQuery::HighestUnlockedClass()) + 1;
    ++player.NumberNewTierInactivityRewardsGiven;
    // Comes after the two fields above, because it asks through CanGetNewTierInactivityReward
    // whether another reward is possible.
    ResetNewTierInactivityReward();
  }
  Welcome(cash, gold);
}
