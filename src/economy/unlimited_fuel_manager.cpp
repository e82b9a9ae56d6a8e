#include "economy/unlimited_fuel_manager.h"

#include <algorithm>

#include "net/server_synchronised_time.h"
#include "offers/iap_database.h"
#include "profile/player_profile_manager.h"
#include "social/notification_manager.h"

static const ServerSynchronisedTime& Server() {
  return ServerSynchronisedTime::Instance();
}
static bool ServerDecides() {
  return Server().ServerTimeValid() && Player().UnlimitedFuelExpiresSync.IsSet();
}
static const IAPConfiguration& Products() {
  return IAPDatabase::Instance().Configuration;
}
static int MostMinutes() {
  return Products().UnlimitedFuelMinutes + Products().UnlimitedFuelRenewalAvailableMinutes;
}

TimeSpan UnlimitedFuelManager::TimeRemaining() {
  const TimeSpan left = ServerDecides() ? Player().UnlimitedFuelExpiresSync - Server().GetDateTime()
                                        : Player().UnlimitedFuelExpires - VexaDateTime::UtcNow();
  return std::max(TimeSpan(), left);
}
bool UnlimitedFuelManager::IsPlayerClockCheating() {
  return TimeRemaining().TotalMinutes() > MostMinutes() + 2;
}

void UnlimitedFuelManager::Apply() {
  GiveMinutes(Products().UnlimitedFuelMinutes);
}

void UnlimitedFuelManager::GiveMinutes(int minutesToAdd) {
  const int granted = ValidateRenewalMinutes(minutesToAdd);
  IsActive() ? IncrementExpireTime(granted) : SetExpireTime(granted);
  Player().HasSeenUnlimitedFuelRenewalPopup = false;
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
  QueueLocalNotification();
}
int UnlimitedFuelManager::ValidateRenewalMinutes(int minutesToAdd) {
  const int left = static_cast<int>(TimeRemaining().TotalMinutes());
  return std::max(0, std::min(minutesToAdd + left, MostMinutes()) - left);
}

void UnlimitedFuelManager::SetExpireTime(int minutes) {
  const TimeSpan time = TimeSpan::FromMinutes(minutes);
  Player().UnlimitedFuelExpires = VexaDateTime::UtcNow() + time;
  Player().UnlimitedFuelExpiresSync = Server().ServerTimeValid() ? Server().GetDateTime() + time : DateTime();
  Player().UnlimitedFuelMinutesPurchased = minutes;
}
void UnlimitedFuelManager::IncrementExpireTime(int minutesToAdd) {
  const TimeSpan time = TimeSpan::FromMinutes(minutesToAdd);
  Player().UnlimitedFuelMinutesPurchased = minutesToAdd + TimeRemaining().Minutes();
  Player().UnlimitedFuelExpiresSync = ServerDecides() ? Player().UnlimitedFuelExpiresSync + time : DateTime();
  Player().UnlimitedFuelExpires += time;
}

void UnlimitedFuelManager::Revoke() {
  Player().UnlimitedFuelExpires = Player().UnlimitedFuelExpiresSync = DateTime();
  Player().UnlimitedFuelMinutesPurchased = 0;
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
  CancelLocalNotification();
}

void UnlimitedFuelManager::QueueLocalNotification() {
  const DateTime end = ServerDecides() ? Player().UnlimitedFuelExpiresSync : Player().UnlimitedFuelExpires;
  const int minutesBefore = Products().UnlimitedFuelRenewalNotificationMinutes;
  NotificationManager::Active().UpdateUnlimitedFuelNotification(end.AddMinutes(-minutesBefore));
}
void UnlimitedFuelManager::CancelLocalNotification() {
  NotificationManager::Active().UpdateUnlimitedFuelNotification(DateTime());
}
