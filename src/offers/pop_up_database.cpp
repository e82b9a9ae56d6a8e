#include "offers/pop_up_database.h"

#include <array>

#include "cars/car_info.h"
#include "economy/currency_utils.h"
#include "handover/shop.h"
#include "online/multiplayer_utils.h"
#include "profile/records/arrival.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

bool Show(PopUp popUp, const PopUpButtonAction& onConfirm = {}, const PopUpButtonAction& onCancel = {}) {
  popUp.ConfirmAction = onConfirm;
  popUp.CancelAction = onCancel;
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

void OpenShop(ShopItemType wanted) {
  Handover::Shop.InitialiseForSelectPurchase(wanted);
  const std::array history{ScreenID::ShopOverview};
  VexaScreenManager::Instance()->PushScreenWithFakedHistory(ScreenID::Shop, history);
}

}  // namespace

void PopUpDatabaseCommon::ShowLeaderboardSkipWaitPopup(const PopUpButtonAction& actionSkip) const {
  Show(PopUp::Named("Common/LeaderboardSkipWait"), actionSkip);
}

void PopUpDatabaseCommon::ShowLeaderboardErrorPopup(const PopUpButtonAction& actionSkip,
                                                    const std::string& skipString) const {
  PopUp popUp = PopUp::Named("Common/LeaderboardError");
  if (MultiplayerUtils::IsServerUnavailable()) popUp.BodyText = "TEXT_MULTIPLAYER_UNAVAILABLE";
  popUp.ConfirmText = skipString;
  Show(popUp, actionSkip);
}

void PopUpDatabaseCommon::ShowTierUnlocked(const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Common/TierUnlocked");
  popUp.ConfirmAction = action;
  Attention::Await({.Says = popUp, .At = ScreenID::CareerModeMap});
}

void PopUpDatabaseCommon::ShowInvalidIDFAPopup() const {
  Show(PopUp::Named("Common/InvalidIDFA"));
}

PopUp PopUpDatabaseCommon::NewStargazerPopup(const std::string& title, const std::string& body) const {
  PopUp popUp = PopUp::Named("Common/Stargazer");
  popUp.Title = title;
  popUp.BodyText = body;
  return popUp;
}

bool PopUpDatabaseCommon::ShowStargazerPopup(const std::string& title, const std::string& body,
                                             const PopUpButtonAction& onPopupDismissed) const {
  return Show(NewStargazerPopup(title, body), onPopupDismissed);
}

bool PopUpDatabaseCommon::ShowStargazerPopupCancelConfirm(const std::string& title, const std::string& body,
                                                          const PopUpButtonAction& onCancel,
                                                          const PopUpButtonAction& onConfirm) const {
  PopUp popUp = NewStargazerPopup(title, body);
  popUp.CancelText = "TEXT_BUTTON_CANCEL";
  return Show(popUp, onConfirm, onCancel);
}

void PopUpDatabaseCommon::Callback_OnGetMoreGold() {
  OpenShop(ShopItemType::Gold);
}
void PopUpDatabaseCommon::Callback_OnGetMoreCash() {
  OpenShop(ShopItemType::Cash);
}

void PopUpDatabaseUpgrades::ShowConfirmBuyUpgradePopUp(float upgradePriceCash, float upgradePriceGold,
                                                       const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Upgrades/ConfirmBuy");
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
  Show(popUp, action, cancel);
}

void PopUpDatabaseUpgrades::ShowDeliverNowPopUp(const Arrival& arrival, const PopUpButtonAction& action,
                                                bool userSelected) const {
  PopUp popUp = PopUp::Named("Upgrades/DeliverNow");
  popUp.FillBody(arrival.GetRemainingMinutes(),
                 CurrencyUtils::GetCostStringBrief(0, arrival.GetGoldCostForSkip()),
                 CurrencyUtils::GetColouredCurrentGoldString());
  popUp.SpendsGold = arrival.GetGoldCostForSkip() > 0;
  if (userSelected) popUp.CancelText = "TEXT_BUTTON_CANCEL";
  Show(popUp, action);
}

void PopUpDatabaseUpgrades::ShowCheckFitPart(const PopUpButtonAction& fitAction) const {
  Show(PopUp::Named("Upgrades/CheckFit"), fitAction);
}
