/*
 * Keeps the tank in the profile up to date on every frame: pips that have come due are added,
 * unlimited fuel holds the tank full while it runs, and the reminder for a full tank is moved when
 * its time changes. Everything rests on one timestamp in the profile, that of the last refill,
 * from which the countdown and the moment of the full tank are worked out. Gains go through
 * AddFuel and losses through SpendFuel, which raise the events and restart that timestamp where
 * needed.
 */
#include "economy/fuel_manager.h"

#include <algorithm>
#include <cmath>

#include "core/wait_clock.h"
#include "data/currency_database.h"
#include "economy/iap_database.h"
#include "economy/notification_manager.h"
#include "economy/unlimited_fuel_manager.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"

COMPONENT(FuelManager)

static int Interval() {
  return GameDataDatabase::Instance().GameData().FuelReplenishTime;
}

void FuelManager::OnCreate() {
  // The first comparison in CheckUpdateNotification is made against the present moment.
  mLastNotificationTriggerTime = WaitClock::Now();
}

void FuelManager::OnFrame() {
  UpdateAutoReplenish(false);
  CheckUpdateNotification();
}

// ---- The tank

int FuelManager::GetFuel() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player ? player->GetFuel() : 0;
}
int FuelManager::CurrentMaxFuel() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player && player->HasUpgradedFuelTank ? IAPDatabase::Instance().Configuration.UpgradedGasTankSize
                                               : CurrencyDatabase::CurrencyData().Fuel.FuelTankSize;
}
bool FuelManager::HasEnoughFuel(int pips) const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player && player->HasEnoughFuel(pips);
}
bool FuelManager::IsWaitingToReplenish() const {
  return PlayerProfile::Active() && GetFuel() < CurrentMaxFuel();
}

void FuelManager::AddFuel(int zFuelToAdd, FuelReplenishTimeUpdateAction updateReplenishTime,
                          FuelAnimationLockAction obeyLock) {
  PlayerProfile* player = PlayerProfile::Active();
  // Callers may pass a difference such as size minus content, which is negative when a prize has
  // overfilled the tank; then nothing happens.
  if (zFuelToAdd < 0 || !player) return;
  if (updateReplenishTime == FuelReplenishTimeUpdateAction::UPDATE)
    player->SetFuelAutoReplenishTimestampToNow();
  player->AddFuel(zFuelToAdd);
  // Only the event waits for the lock. The fuel itself is in the profile already.
  if (obeyLock == FuelAnimationLockAction::OBEY) mPipsWaitingToAdd += zFuelToAdd;
  if (obeyLock == FuelAnimationLockAction::DONTCARE || mCanPlayAnimations) OnFuelAutoReplenish();
  if (!IsWaitingToReplenish()) OnFuelTimerUpdated();
}

bool FuelManager::SpendFuel(int pips) {
  PlayerProfile* player = PlayerProfile::Active();
  // Has to be read before the fuel is spent, or the change from full to not full couldn't be seen.
  const bool wasFull = !IsWaitingToReplenish();
  if (!player || !player->SpendFuel(pips)) return false;
  OnFuelSpend();
  // While the tank is full nothing comes, and the time of the last pip grows old.
  if (wasFull && IsWaitingToReplenish()) player->SetFuelAutoReplenishTimestampToNow();
  return true;
}

void FuelManager::FillTank(FuelAnimationLockAction obeyLock) {
  // Nothing changes when the tank holds more than its size, since AddFuel turns down negative
  // amounts.
  AddFuel(CurrentMaxFuel() - GetFuel(), FuelReplenishTimeUpdateAction::UPDATE, obeyLock);
}
void FuelManager::EmptyTank() {
  // SpendFuel restarts the time only for a tank that was full. Doing it here makes the first pip
  // take a whole interval in the other cases too.
  if (PlayerProfile* player = PlayerProfile::Active()) player->SetFuelAutoReplenishTimestampToNow();
  SpendFuel(GetFuel());
}

void FuelManager::FuelLockedState(bool inLocked) {
  mCanPlayAnimations = !inLocked;
  if (inLocked || mPipsWaitingToAdd == 0) return;
  // The number of pips matters only as zero or not: one event on unlocking stands for all that
  // came meanwhile.
  mPipsWaitingToAdd = 0;
  OnFuelAutoReplenish();
}

// ---- Time

int FuelManager::TimeSinceAutoReplenish() const {
  // Still fits an int, so the cast below holds for a very old timestamp.
  constexpr double kAges = 1e9;  // a file may hold any date
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player) return 0;
  const double seconds = (WaitClock::Now() - player->LastFuelAutoReplenishedTime()).TotalSeconds();
  return static_cast<int>(std::min(seconds, kAges));
}
int FuelManager::TimeUntilNextReplenish() const {
  const int interval = Interval();
  // The clamp covers both a pip that is overdue and a timestamp that lies in the future. With an
  // interval of 600 and 150 seconds gone, 450 are left.
  return IsWaitingToReplenish() ? std::clamp(interval - TimeSinceAutoReplenish(), 0, interval) : interval;
}
DateTime FuelManager::TimeWhenWillAutoRefill() const {
  const double missing = CurrentMaxFuel() - GetFuel();
  // With 3 pips missing, an interval of 600 and 200 seconds gone, the tank is full in 1600
  // seconds. As time passes both parts move together, so the result stands still until fuel or
  // timestamp change. For a full tank it isn't in the future, which makes the reminder go away.
  return WaitClock::Now().AddSeconds(missing * Interval() - TimeSinceAutoReplenish());
}

void FuelManager::UpdateAutoReplenish(bool force) {
  // Unlimited fuel replaces the normal refill while it runs. StopFuelRefills is tested first and
  // so holds back both.
  if (!PlayerProfile::Active() || (!StopFuelRefills && UpdateUnlimitedFuel(force))) return;
  if (!force && !IsWaitingToReplenish()) return;
  const int elapsed = TimeSinceAutoReplenish();
  // Frames come far more often than seconds change, so the event is raised once for each new
  // second, or when forced.
  if (elapsed != mLastDeltaSeconds || force) {
    mLastDeltaSeconds = elapsed;
    OnFuelTimerUpdated();
  }
  if (StopFuelRefills) return;  // the countdown runs on all the same
  // After a long absence several pips are due at once: 1250 seconds at an interval of 600 give 2.
  // An interval of zero gives none and avoids the division.
  const int due = Interval() > 0 ? elapsed / Interval() : 0;
  const int missing = CurrentMaxFuel() - GetFuel();
  if (due > 0 && missing > 0)
    AddFuel(std::min(due, missing), FuelReplenishTimeUpdateAction::UPDATE, FuelAnimationLockAction::OBEY);
}

// True while it runs: the tank is always full then.
bool FuelManager::UpdateUnlimitedFuel(bool force) {
  if (!UnlimitedFuelManager::IsActive()) {
    // Anything but -1 means that it ran until now. The exchange resets it, so the end is handled
    // once and not on every frame.
    if (std::exchange(mLastUnlimitedFuelSeconds, -1) != -1) {
      UnlimitedFuelManager::Revoke();
      OnFuelUnlimitedRevoked();
    }
    return false;
  }
  UnlimitedFuelManager::CutToLongest();
  const int seconds = UnlimitedFuelManager::TimeRemaining().Seconds();
  if (seconds != mLastUnlimitedFuelSeconds || force) {
    OnFuelTimerUpdated();
    mLastUnlimitedFuelSeconds = seconds;
  }
  if (IsWaitingToReplenish()) FillTank(FuelAnimationLockAction::OBEY);
  return true;
}

void FuelManager::CheckUpdateNotification() {
  constexpr double kWorthMoving = 10;  // seconds
  const DateTime whenFull = TimeWhenWillAutoRefill();
  // Runs on every frame, so shifts under ten seconds are ignored, such as those from rounding to
  // whole seconds; otherwise the reminder would be scheduled over and over.
  if (std::abs((whenFull - mLastNotificationTriggerTime).TotalSeconds()) < kWorthMoving) return;
  mLastNotificationTriggerTime = whenFull;
  NotificationManager::Active().UpdateFuelNotification(whenFull);
}
