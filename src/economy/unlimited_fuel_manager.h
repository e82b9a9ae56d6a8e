// Unlimited fuel: bought for a time, in which the FuelManager keeps the tank full.
//
// The server's clock says how long it lasts, once it has told the time; until then, the WaitClock does.
#pragma once

#include "engine/base/date_time.h"

class UnlimitedFuelManager {
 public:
  static bool IsActive() { return TimeRemaining() > TimeSpan(); }
  static TimeSpan TimeRemaining();  // never negative
  static void CutToLongest();       // what no purchase could have given was stored by a wrong clock

  static bool IsForSale();  // when it isn't running, and again in its last minutes
  static void Apply();      // it was bought
  // As much of it as may be added to what is left.
  static void GiveMinutes(int minutesToAdd);
  static int ValidateRenewalMinutes(int minutesToAdd);
  static void Revoke();

  static void QueueLocalNotification();  // reminds the player before the end
  static void CancelLocalNotification();

 private:
  static void SetExpireTime(int minutes);
  static void IncrementExpireTime(int minutesToAdd);
};
