// The fuel that races take. Fills the tank again as time goes by, and tells the gauge about it.
//
//   if (!FuelManager::Instance().SpendFuel(CurrencyDatabase::FuelCostForEvent(event))) OfferMoreFuel();
//
// The tank may hold more than its size; it fills by itself only up to that. What is in it stands in the
// player's profile.
#pragma once

#include "core/singleton.h"
#include "core/vexa_date_time.h"

// Does the next pip begin to come from now on, or does it go on coming?
ENUM(FuelReplenishTimeUpdateAction, UPDATE, KEEP)
// May the gauge be told only later, while its animations are locked?
ENUM(FuelAnimationLockAction, OBEY, DONTCARE)

class FuelManager : public Singleton<FuelManager> {
 public:
  Event<> OnFuelPurchase;
  Event<> OnFuelAutoReplenish;  // there is more in the tank
  Event<> OnFuelSpend;
  Event<> OnFuelTimerUpdated;  // a countdown has moved, or the tank is full
  Event<> OnFuelTankUpgraded, OnFuelTankUpgradeRevoked;
  Event<> OnFuelUnlimitedRevoked;  // it is over

  int GetFuel() const;
  int CurrentMaxFuel() const;
  bool FuelTankIsFull() const {
    return GetFuel() >= CurrentMaxFuel();
  }  // a prize may have filled it beyond that
  bool HasEnoughFuel(int pips) const;
  bool IsWaitingToReplenish() const;

  void AddFuel(int zFuelToAdd, FuelReplenishTimeUpdateAction updateReplenishTime,
               FuelAnimationLockAction obeyLock);
  bool SpendFuel(int pips);  // false, and nothing changes, when there isn't enough
  void FillTank(FuelAnimationLockAction obeyLock);
  void EmptyTank();

  int TimeSinceAutoReplenish() const;  // seconds, as the next
  int TimeUntilNextReplenish() const;  // a whole interval while the tank is full
  DateTime TimeWhenWillAutoRefill() const;

  void FuelLockedState(bool inLocked);
  void OnProfileChanged() { UpdateAutoReplenish(true); }

  bool StopFuelRefills = false;  // while the player is taught about fuel

 private:
  void OnCreate() override;
  void OnFrame() override;

  void UpdateAutoReplenish(bool force);
  bool UpdateUnlimitedFuel(bool force);
  void CheckUpdateNotification();

  int mLastDeltaSeconds = -1;
  int mLastUnlimitedFuelSeconds = -1;  // as its countdown showed them; -1 while there is none
  bool mCanPlayAnimations = true;
  int mPipsWaitingToAdd = 0;
  DateTime mLastNotificationTriggerTime;
};
