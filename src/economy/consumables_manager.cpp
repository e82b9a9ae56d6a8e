/*
 * Hires members of the race team for minutes or races, extends hires that are running, and plans
 * the reminder of the whole team's end. The hires themselves are kept in the player's profile.
 * Hiring ends with a call to AskForServerTime, whose answer arrives later and lets the profile
 * update its consumables from network time. PurchaseTypeForShop must be set before
 * SetupWholeTeamConsumable is called without arguments, as it decides how many minutes are given.
 */
#include "economy/consumables_manager.h"

#include "core/wait_clock.h"
#include "economy/iap_database.h"
#include "economy/notification_manager.h"
#include "handover/shop.h"
#include "net/server_synchronised_time.h"
#include "profile/player_profile.h"
#include "profile/records/paid_time.h"

static const IAPConfiguration& Products() {
  return IAPDatabase::Instance().Configuration;
}
static constexpr eCarConsumables kEverybody[] = {eCarConsumables::EngineTune, eCarConsumables::Nitrous,
                                                 eCarConsumables::Tyre, eCarConsumables::PRAgent,
                                                 eCarConsumables::WholeTeam};

// ---- One member

void ConsumablesManager::SetupRaceTeamConsumable(eCarConsumables consumableType,
                                                 const ConsumableValueData& consumableData, int cashCost,
                                                 int goldCost) {
  // Minutes take precedence: the races count only when no minutes are given.
  if (consumableData.MinutesActive > 0)
    Player().SetConsumableExpireTime(consumableType, consumableData.MinutesActive);
  else
    Player().SetConsumableRacesLeft(consumableType, consumableData.RacesActive);
  Player().SpendCash(cashCost);
  Player().SpendGold(goldCost);
  AskForServerTime();
}
void ConsumablesManager::SetupRaceTeamConsumablePrize(eCarConsumables consumableType, int minutes) {
  Player().ExtendConsumableDuration(consumableType, minutes);
  AskForServerTime();
}
int ConsumablesManager::GetMinutesRemainingForConsumable(eCarConsumables consumable) {
  return Player().GetConsumableExpireTimeTotalMinutes(consumable);
}

// ---- The whole team

void ConsumablesManager::SetupWholeTeamConsumable() {
  const bool isRenewal = PurchaseTypeForShop == ShopPurchaseType::Renew;
  SetupWholeTeamConsumable({.MinutesActive = isRenewal ? Products().WholeTeamRenewalMinutes
                                                       : Products().WholeTeamConsumableMinutes});
}

void ConsumablesManager::SetupWholeTeamConsumable(const ConsumableValueData& consumableData) {
  const int minutes = consumableData.MinutesActive;
  // Worked out before the loop, because the loop changes the remaining time on which it depends.
  // Members whose hire is extended get the same extra, however much each has left.
  const int extraMinutes = ValidateWholeTeamRenewalMinutes(minutes);
  // Whoever is idle or hired by races starts afresh with the full minutes; only a running hire by
  // time is extended.
  for (const eCarConsumables type : kEverybody)
    if (!Player().IsConsumableActive(type) || Player().GetConsumableRacesLeft(type) != 0)
      Player().SetConsumableExpireTime(type, minutes);
    else
      Player().IncrementConsumableExpireTime(type, extraMinutes);
  Player().HasSeenRenewWholeTeamIAPCondition = false;
  Player().AdPromptBloggerConsumableActive = false;
  AskForServerTime();
  QueueLocalNotification();
}

int ConsumablesManager::ValidateWholeTeamRenewalMinutes(int minutesToAdd) {
  const int left = GetMinutesRemainingForConsumable(eCarConsumables::WholeTeam);
  const int most = Products().WholeTeamRenewalMinutes + Products().WholeTeamRenewalAvailableMinutes;
  return PaidTime::MinutesThatFit(minutesToAdd, left, most);
}

void ConsumablesManager::QueueLocalNotification() {
  constexpr eCarConsumables kTeam = eCarConsumables::WholeTeam;
  const PaidTime time{Player().GetConsumableExpireTime(kTeam), Player().GetConsumableExpireTimeSync(kTeam)};
  const int minutesBefore = Products().WholeTeamRenewalNotificationMinutes;
  // With 60 minutes left and a notice of 15, the reminder is due 45 minutes from now.
  NotificationManager::Active().UpdateRaceTeamNotification(
      (WaitClock::Now() + time.Left()).AddMinutes(-minutesBefore));
}
void ConsumablesManager::CancelLocalNotification() {
  NotificationManager::Active().UpdateRaceTeamNotification(DateTime());
}

// ---- The server's clock

void ConsumablesManager::AskForServerTime() {
  ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  // A valid clock or a running request makes this do nothing, so several hires in a row don't send
  // several requests.
  if (!server.ServerTimeValid() && !server.RequestInProgress())
    server.RequestServerTime(&ConsumablesManager::OnServerTimeRequestComplete);
}
void ConsumablesManager::OnServerTimeRequestComplete(bool requestSuccessful, DateTime /*serverTime*/) {
  // The answer comes later, when the profile may be gone; after a failed request the hires stay as
  // they are.
  if (!requestSuccessful || !PlayerProfile::Active()) return;
  Player().UpdateConsumablesFromNetworkTime();
}
