// What can be bought beside money: the race team, unlimited fuel, a bigger tank, cars. The asset
// "IAPConfiguration".
#pragma once

#include <string>
#include <vector>

#include "economy/purchasable_item.h"

// Holds the settings for products that give something other than money, as plain values with
// defaults that leave every offer off. The fuel manager takes UpgradedGasTankSize as the tank's
// limit once the player has the upgrade. IAPDatabase combines the switches with other fields: the
// whole team also needs minutes above zero, and unlimited fuel a product code that isn't empty. It
// finds the tank's product among PurchasableItems by its code. RECORD repeats the fields by name,
// so one that is renamed or removed has to change there as well.
struct IAPConfiguration {
  std::string WholeTeamConsumableProductCode, WholeTeamRenewalProductCode;
  bool WholeTeamConsumableActive = false;
  TextId WholeTeamConsumableDescription, WholeTeamRenewalDescription;
  // Minutes; the last three before the end.
  int WholeTeamConsumableMinutes = 0, WholeTeamRenewalMinutes = 0;
  int WholeTeamRenewalReminderMinutes = 0, WholeTeamRenewalNotificationMinutes = 0;
  int WholeTeamRenewalAvailableMinutes = 0;

  int UpgradedGasTankSize = 0;  // pips
  bool UpgradedGasTankAvailable = false;
  int GasTankReminderLowFuelAmount = 0, GasTankReminderFrequencyInMinutes = 0, GasTankReminderRepeatCount = 0;

  bool UnlimitedFuelActive = false, UnlimitedFuelIsNew = false;
  std::string UnlimitedFuelProductCode;
  int UnlimitedFuelMinutes = 0;
  int UnlimitedFuelRenewalReminderMinutes = 0, UnlimitedFuelRenewalNotificationMinutes = 0;
  int UnlimitedFuelRenewalAvailableMinutes = 0;

  std::vector<PurchasableItem> PurchasableItems;

  RECORD(WholeTeamConsumableProductCode, WholeTeamRenewalProductCode, WholeTeamConsumableActive,
         WholeTeamConsumableDescription, WholeTeamRenewalDescription, WholeTeamConsumableMinutes,
         WholeTeamRenewalMinutes, WholeTeamRenewalReminderMinutes, WholeTeamRenewalNotificationMinutes,
         WholeTeamRenewalAvailableMinutes, UpgradedGasTankSize, UpgradedGasTankAvailable,
         GasTankReminderLowFuelAmount, GasTankReminderFrequencyInMinutes, GasTankReminderRepeatCount,
         UnlimitedFuelActive, UnlimitedFuelIsNew, UnlimitedFuelProductCode, UnlimitedFuelMinutes,
         UnlimitedFuelRenewalReminderMinutes, UnlimitedFuelRenewalNotificationMinutes,
         UnlimitedFuelRenewalAvailableMinutes, PurchasableItems)
};
