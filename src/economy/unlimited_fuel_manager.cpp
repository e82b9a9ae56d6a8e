/*
 * Stores in the profile until when unlimited fuel lasts, and keeps it within what can be bought.
 * Purchases and gifts pass through GiveMinutes, which trims the minutes, starts or extends the
 * period and moves the reminder. Period and SetPeriod carry the profile's two expiry times to and
 * from a PaidTime, which does the reckoning.
 */
#include "economy/unlimited_fuel_manager.h"

#include <algorithm>

#include "core/wait_clock.h"
#include "economy/iap_database.h"
#include "economy/notification_manager.h"
#include "profile/player_profile.h"
#include "profile/records/paid_time.h"

static PaidTime Period() {
  return {Player().UnlimitedFuelExpires, Player().UnlimitedFuelExpiresSync};
}
static void SetPeriod(const PaidTime& time) {
  Player().UnlimitedFuelExpires = time.Expires;
  Player().UnlimitedFuelExpiresSync = time.ExpiresSync;
}
static const IAPConfiguration& FuelProducts() {
  return IAPDatabase::Instance().Configuration;
}
// It can be bought again once no more than the renewal minutes are left, so a purchase reaches
// this sum at most: 180 minutes with renewal in the last 30 would make 210.
static int MostMinutes() {
  return FuelProducts().UnlimitedFuelMinutes + FuelProducts().UnlimitedFuelRenewalAvailableMinutes;
}

TimeSpan UnlimitedFuelManager::TimeRemaining() {
  return std::max(TimeSpan(), Period().Left());
}
void UnlimitedFuelManager::CutToLongest() {
  constexpr int kSecondsThatWereLeft = 2;  // in minutes: no purchase counts them
  // ValidateRenewalMinutes leaves out the fraction of a minute, so an honest period may lie
  // slightly above the most. If that is 210, then 210.9 stays and 212.5 is cut to 210.
  if (TimeRemaining().TotalMinutes() > MostMinutes() + kSecondsThatWereLeft) SetExpireTime(MostMinutes());
}

bool UnlimitedFuelManager::IsForSale() {
  return TimeRemaining().TotalMinutes() <= FuelProducts().UnlimitedFuelRenewalAvailableMinutes;
}
void UnlimitedFuelManager::Apply() {
  GiveMinutes(FuelProducts().UnlimitedFuelMinutes);
}

void UnlimitedFuelManager::GiveMinutes(int minutesToAdd) {
  const int granted = ValidateRenewalMinutes(minutesToAdd);
  // A period that has ended must start from now; only a running one can be extended.
  IsActive() ? IncrementExpireTime(granted) : SetExpireTime(granted);
  // The popup was about the old end, and the new one may be announced again.
  Player().HasSeenUnlimitedFuelRenewalPopup = false;
  // Last, since the reminder is reckoned from the new TimeRemaining.
  QueueLocalNotification();
}
int UnlimitedFuelManager::ValidateRenewalMinutes(int minutesToAdd) {
  const int left = static_cast<int>(TimeRemaining().TotalMinutes());
  return PaidTime::MinutesThatFit(minutesToAdd, left, MostMinutes());
}

void UnlimitedFuelManager::SetExpireTime(int minutes) {
  PaidTime time;
  time.Start(minutes);
  SetPeriod(time);
  Player().UnlimitedFuelMinutesPurchased = minutes;
}
void UnlimitedFuelManager::IncrementExpireTime(int minutesToAdd) {
  Player().UnlimitedFuelMinutesPurchased = minutesToAdd + TimeRemaining().Minutes();
  PaidTime time = Period();
  time.Extend(minutesToAdd);
  SetPeriod(time);
}

void UnlimitedFuelManager::Revoke() {
  SetPeriod({});
  Player().UnlimitedFuelMinutesPurchased = 0;
  CancelLocalNotification();
}

void UnlimitedFuelManager::QueueLocalNotification() {
  const int minutesBefore = FuelProducts().UnlimitedFuelRenewalNotificationMinutes;
  // With 180 minutes left and a notice of 30, the reminder is due in 150 minutes.
  NotificationManager::Active().UpdateUnlimitedFuelNotification(
      (WaitClock::Now() + TimeRemaining()).AddMinutes(-minutesBefore));
}
void UnlimitedFuelManager::CancelLocalNotification() {
  // An empty time stands for no reminder.
  NotificationManager::Active().UpdateUnlimitedFuelNotification(DateTime());
}
