// Popups about upgrades, and two more.
// Would be used by a tuning screen that asks before it sells, fits or delivers a part, and online screens.
#include "offers/pop_up_database.h"

#include "cars/car_info.h"
#include "economy/currency_utils.h"
#include "profile/records/arrival.h"
#include "ui/popups/pop_up_manager.h"

// Takes the popup by value, so the actions are set on a copy and the caller's own stays as it was.
// An action that is left out is set to an empty one, replacing whatever the named popup had. The
// result of TryShowPopUp is not passed on, so a caller can't learn from here whether the popup
// appeared.
static void Show(PopUp popUp, const PopUpButtonAction& onConfirm = {},
                 const PopUpButtonAction& onCancel = {}) {
  popUp.ConfirmAction = onConfirm;
  popUp.CancelAction = onCancel;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void PopUpDatabaseUpgrades::ShowConfirmBuyUpgradePopUp(float upgradePriceCash, float upgradePriceGold,
                                                       const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Upgrades/ConfirmBuy");
  // The casts cut off fractions, so a cash price of 150.9 is shown as 150.
  popUp.FillBody(CurrencyUtils::GetCostStringBrief(static_cast<int>(upgradePriceCash),
                                                   static_cast<int>(upgradePriceGold)));
  popUp.SpendsGold = upgradePriceGold > 0;
  Show(popUp, action);
}

void PopUpDatabaseUpgrades::ShowShouldFitPartChangeRankPopUp(eCarTier fromTier, eCarTier toTier,
                                                             const PopUpButtonAction& cancel,
                                                             const PopUpButtonAction& action) const {
  const auto name = [](eCarTier tier) { return ToUpper(CarInfo::TierString(tier, true)); };
  PopUp popUp = PopUp::Named("Upgrades/ChangesTier");
  popUp.FillBody(name(fromTier), name(toTier));
  // Cancel comes before the confirming action in this method's parameters but after it in Show, so
  // the two change places here.
  Show(popUp, action, cancel);
}

void PopUpDatabaseUpgrades::ShowDeliverNowPopUp(const Arrival& arrival, const PopUpButtonAction& action,
                                                bool userSelected) const {
  PopUp popUp = PopUp::Named("Upgrades/DeliverNow");
  // The 0 is the cash part of the price: skipping the wait costs gold alone.
  popUp.FillBody(arrival.GetRemainingMinutes(),
                 CurrencyUtils::GetCostStringBrief(0, arrival.GetGoldCostForSkip()),
                 CurrencyUtils::GetColouredCurrentGoldString());
  popUp.SpendsGold = arrival.GetGoldCostForSkip() > 0;
  // Otherwise the cancel button keeps the text that the named popup brings.
  if (userSelected) popUp.CancelText = "TEXT_BUTTON_CANCEL";
  Show(popUp, action);
}

void PopUpDatabaseUpgrades::ShowCheckFitPart(const PopUpButtonAction& fitAction) const {
  Show(PopUp::Named("Upgrades/CheckFit"), fitAction);
}

void PopUpDatabaseCommon::ShowLeaderboardSkipWaitPopup(const PopUpButtonAction& actionSkip) const {
  Show(PopUp::Named("Common/LeaderboardSkipWait"), actionSkip);
}

void PopUpDatabaseCommon::ShowInvalidIDFAPopup() const {
  Show(PopUp::Named("Common/InvalidIDFA"));
}
