/*
 * Decides whether a race-team hire is still running, starts and lengthens hires, and uses them up.
 * A hire runs by races left or by time, and one by time also carries an allowance of online races,
 * so it ends when either the clock or the allowance runs out. The queries for remaining time go
 * through IsConsumableActive. UpdateConsumablesFromNetworkTime later ties hires by time to the
 * server's clock and clears the ended ones.
 */
#include <algorithm>

#include "net/server_synchronised_time.h"
#include "profile/player_profile.h"

using Type = eCarConsumables;

static constexpr int kRacesPerMinute = 3;  // nobody runs more of them in the time that he has paid for

static bool IsTimeRunning(const ConsumableInfo& hire) {
  return hire.AntiCheatRacesLeft > 0 && hire.Left() > TimeSpan();
}

bool PlayerProfile::IsConsumableActive(Type type) const {
  return Hire(type).RacesLeft > 0 || IsTimeRunning(Hire(type));
}
TimeSpan PlayerProfile::GetConsumableTimeRemaining(Type type) const {
  // A hire by the race is active whatever its clock says, so the maximum keeps it from reporting
  // less than nothing.
  return IsConsumableActive(type) ? std::max(TimeSpan(), Hire(type).Left()) : TimeSpan();
}
int PlayerProfile::GetConsumableExpireTimeTotalMinutes(Type type) const {
  // The cast drops the fraction: 90 seconds left are 1 minute.
  return static_cast<int>(GetConsumableTimeRemaining(type).TotalMinutes());
}
int PlayerProfile::GetConsumableExpireTimeTotalSeconds(Type type) const {
  return static_cast<int>(GetConsumableTimeRemaining(type).TotalSeconds());
}
DateTime PlayerProfile::GetConsumableExpireTime(Type type) const {
  return Hire(type).AntiCheatRacesLeft > 0 ? Hire(type).Expires : DateTime();
}

// ---- Hiring

void PlayerProfile::SetConsumableExpireTime(Type type, int minutesActive) {
  ConsumableInfo& hire = Hire(type);
  hire.Start(minutesActive);
  // Replaces the old allowance instead of adding to it: 10 minutes give 30 races.
  hire.AntiCheatRacesLeft = kRacesPerMinute * minutesActive;
  hire.CmlMinutesPurchased = minutesActive;
}

void PlayerProfile::IncrementConsumableExpireTime(Type type, int minutesActive) {
  // Read before Expires changes, because it is worked out from it. With 10 minutes left and 30
  // added, CmlMinutesPurchased becomes 40 and the allowance grows by 90.
  const int minutesLeft = GetConsumableExpireTimeTotalMinutes(type);
  ConsumableInfo& hire = Hire(type);
  // When the race allowance is used up this is unset, so Extend doesn't see the old expiry.
  hire.Expires = GetConsumableExpireTime(type);
  hire.Extend(minutesActive);
  hire.AntiCheatRacesLeft += kRacesPerMinute * minutesActive;
  hire.CmlMinutesPurchased = minutesLeft + minutesActive;
}

void PlayerProfile::ExtendConsumableDuration(Type type, int minutes) {
  // The minutes left are read before the new hire overwrites them. 20 left and 30 more make a hire
  // of 50 minutes with 150 races, whatever remained of the old allowance.
  SetConsumableExpireTime(type, minutes + GetConsumableExpireTimeTotalMinutes(type));
}

void PlayerProfile::SetConsumableRacesLeft(Type type, int races) {
  Hire(type).RacesLeft = races;
  Hire(type).CmlMinutesPurchased = 0;
}

void PlayerProfile::ConsumeRacesLeft(int races) {
  for (ConsumableInfo& hire : Consumables) {
    // Both counters fall for the whole team, hired or not, hence the floor: 2 left and 3 run give
    // 0.
    hire.RacesLeft = std::max(0, hire.RacesLeft - races);
    hire.AntiCheatRacesLeft = std::max(0, hire.AntiCheatRacesLeft - races);
  }
}

// ---- The server's clock

void PlayerProfile::UpdateConsumablesFromNetworkTime() {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  if (!server.ServerTimeValid()) return;
  for (ConsumableInfo& hire : Consumables) {
    // Races, not time, decide here, so the dates and the allowance stay untouched.
    if (hire.RacesLeft > 0) continue;
    if (!IsTimeRunning(hire)) {
      hire.Expires = hire.ExpiresSync = DateTime();
      hire.AntiCheatRacesLeft = 0;
    } else if (!hire.ExpiresSync.IsSet()) {
      // From now on the server's clock decides; it never gives more than was paid for.
      const TimeSpan left = hire.Left(), paid = TimeSpan::FromMinutes(hire.CmlMinutesPurchased);
      // The smaller of the two counts: 45 minutes on the clock for 30 paid give 1800 seconds.
      // Without recorded minutes there is no cap.
      const int seconds = static_cast<int>((paid > TimeSpan() ? std::min(left, paid) : left).TotalSeconds());
      // Once set, ExpiresSync keeps this branch from running again for the same hire.
      if (seconds > 0) hire.ExpiresSync = server.GetDateTime().AddSeconds(seconds);
    }
  }
}

// ---- The team

int PlayerProfile::NumTimedConsumablesActive() const {
  return IsConsumableActive(Type::EngineTune) + IsConsumableActive(Type::Nitrous) +
         IsConsumableActive(Type::Tyre);
}
bool PlayerProfile::AnyConsumablesActive() const {
  return NumTimedConsumablesActive() > 0 || IsConsumableActive(Type::PRAgent);
}
bool PlayerProfile::AnyConsumablesAvailableToBuy() const {
  return NumTimedConsumablesActive() < 3 || !IsConsumableActive(Type::PRAgent);
}
