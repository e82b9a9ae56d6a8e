// Hires the race team: help in online races, for some minutes or for a number of races.
//
// Nothing is refused for want of money: whoever sells has asked for the balance before.
#pragma once

#include "cars/currency_data.h"
#include "cars/e_car_consumables.h"
#include "engine/base/date_time.h"
#include "handover/shop.h"

// Where somebody is hired: in the frontend for some time, or beside the strip for the next races.
ENUM(eCarConsumableMode, Timed, Trackside)

class ConsumablesManager {
 public:
  // Is the next purchase of the whole team its first, or does it go on?
  static inline ShopPurchaseType PurchaseTypeForShop = ShopPurchaseType::Buy;

  // What was left of an earlier hire by time is lost.
  static void SetupRaceTeamConsumable(eCarConsumables consumableType,
                                      const ConsumableValueData& consumableData, int cashCost, int goldCost);
  static void SetupRaceTeamConsumablePrize(eCarConsumables consumableType, int minutes);  // comes on top
  static int GetMinutesRemainingForConsumable(eCarConsumables consumable);

  // All of them, for the time that the purchase gives. Who is at work already stays longer, within limits.
  static void SetupWholeTeamConsumable();
  static void SetupWholeTeamConsumable(const ConsumableValueData& consumableData);
  static int ValidateWholeTeamRenewalMinutes(int minutesToAdd);
  static void RevokeWholeTeamConsumable();

  static void QueueLocalNotification();  // reminds the player before the end
  static void CancelLocalNotification();

  static void AskForServerTime();  // which decides from then on

 private:
  static void OnServerTimeRequestComplete(bool requestSuccessful, DateTime serverTime);
};
