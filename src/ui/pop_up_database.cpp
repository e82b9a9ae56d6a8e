/*
 * Fills in popups and hands them to the PopUpManager. Each starts from a template fetched by name,
 * and the functions overwrite just what differs: texts, values in the body, and what the buttons
 * do. What isn't set here stays as the template has it. The two functions that show a Stargazer
 * popup pass on the answer of TryShowPopUp; the others drop it, so their callers can't tell
 * whether it was accepted.
 */
#include "ui/pop_up_database.h"

#include <array>

#include "data/car_info.h"
#include "economy/arrival.h"
#include "offers/shop_screen.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile_manager.h"
#include "ui/currency_utils.h"
#include "ui/pop_up_manager.h"
#include "ui/vexa_screen_manager.h"

namespace {

bool Show(const PopUp& popUp) {
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

void OpenShop(ShopScreen::ItemType wanted) {
  // The shop is told what to offer before its screen is pushed. ShopOverview goes along as
  // history, though the player need not have been there.
  ShopScreen::InitialiseForSelectPurchase(wanted);
  const std::array history{ScreenID::ShopOverview};
  VexaScreenManager::Instance()->PushScreenWithFakedHistory(ScreenID::Shop, history);
}

void GoSave() {
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
}

}  // namespace

void PopUpDatabaseCommon::ShowLeaderboardSkipWaitPopup(const PopUpButtonAction& actionSkip) const {
  PopUp popUp = PopUp::Named("Common/LeaderboardSkipWait");
  popUp.ConfirmAction = actionSkip;
  Show(popUp);
}

void PopUpDatabaseCommon::ShowLeaderboardErrorPopup(const PopUpButtonAction& actionSkip,
                                                    const std::string& skipString) const {
  PopUp popUp = PopUp::Named("Common/LeaderboardError");
  // Otherwise the body of the template stays.
  if (MultiplayerUtils::IsServerUnavailable()) popUp.BodyText = "TEXT_MULTIPLAYER_UNAVAILABLE";
  // An empty string here would make PopUpDialogue hide the skip button.
  popUp.ConfirmText = skipString;
  popUp.ConfirmAction = actionSkip;
  Show(popUp);
}

void PopUpDatabaseCommon::ShowTierUnlocked(const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Common/TierUnlocked");
  popUp.ConfirmAction = action;
  Show(popUp);
}

void PopUpDatabaseCommon::ShowInvalidIDFAPopup() const {
  Show(PopUp::Named("Common/InvalidIDFA"));
}

// Builds without showing, so that each caller can still set its buttons.
PopUp PopUpDatabaseCommon::NewStargazerPopup(const std::string& title, const std::string& body) const {
  PopUp popUp = PopUp::Named("Common/Stargazer");
  popUp.Title = title;
  popUp.BodyText = body;
  return popUp;
}

bool PopUpDatabaseCommon::ShowStargazerPopup(const std::string& title, const std::string& body,
                                             const PopUpButtonAction& onPopupDismissed) const {
  PopUp popUp = NewStargazerPopup(title, body);
  // Runs on confirming; a cancel action, if there is one, stays the template's.
  popUp.ConfirmAction = onPopupDismissed;
  return Show(popUp);
}

bool PopUpDatabaseCommon::ShowStargazerPopupCancelConfirm(const std::string& title, const std::string& body,
                                                          const PopUpButtonAction& onCancel,
                                                          const PopUpButtonAction& onConfirm) const {
  PopUp popUp = NewStargazerPopup(title, body);
  // PopUpDialogue hides a button without text, so the cancel button needs one here; the confirm
  // button keeps the template's.
  popUp.CancelText = "TEXT_BUTTON_CANCEL";
  popUp.CancelAction = onCancel;
  popUp.ConfirmAction = onConfirm;
  return Show(popUp);
}

void PopUpDatabaseCommon::Callback_OnGetMoreGold() {
  OpenShop(ShopScreen::ItemType::Gold);
}
void PopUpDatabaseCommon::Callback_OnGetMoreCash() {
  OpenShop(ShopScreen::ItemType::Cash);
}

void PopUpDatabaseUpgrades::ShowConfirmBuyUpgradePopUp(float upgradePriceCash, float upgradePriceGold,
                                                       const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Upgrades/ConfirmBuy");
  // The casts cut off fractions: a price of 99.9 goes in as 99.
  popUp.FillBody(CurrencyUtils::GetCostStringBrief(static_cast<int>(upgradePriceCash),
                                                   static_cast<int>(upgradePriceGold)));
  popUp.ConfirmAction = action;
  Show(popUp);
}

void PopUpDatabaseUpgrades::ShowShouldFitPartChangeRankPopUp(eCarTier fromTier, eCarTier toTier,
                                                             const PopUpButtonAction& cancel,
                                                             const PopUpButtonAction& action) const {
  const auto name = [](eCarTier tier) { return ToUpper(CarInfo::TierString(tier, true)); };
  PopUp popUp = PopUp::Named("Upgrades/ChangesTier");
  // The tier the car leaves goes first, the one it would get second.
  popUp.FillBody(name(fromTier), name(toTier));
  popUp.CancelAction = cancel;
  popUp.ConfirmAction = action;
  Show(popUp);
}

void PopUpDatabaseUpgrades::ShowDeliverNowPopUp(const Arrival& arrival, const PopUpButtonAction& action,
                                                bool userSelected) const {
  PopUp popUp = PopUp::Named("Upgrades/DeliverNow");
  // In order: the minutes left, the price of skipping them, and the gold the player has. The price
  // has no cash part, hence the 0.
  popUp.FillBody(arrival.GetRemainingMinutes(),
                 CurrencyUtils::GetCostStringBrief(0, arrival.GetGoldCostForSkip()),
                 CurrencyUtils::GetColouredCurrentGoldString());
  // Just the label depends on userSelected; declining asks for the profile to be saved either way.
  if (userSelected) popUp.CancelText = "TEXT_BUTTON_CANCEL";
  popUp.CancelAction = GoSave;
  popUp.ConfirmAction = action;
  Show(popUp);
}

void PopUpDatabaseUpgrades::ShowCheckFitPart(const PopUpButtonAction& fitAction) const {
  PopUp popUp = PopUp::Named("Upgrades/CheckFit");
  popUp.ConfirmAction = fitAction;
  Show(popUp);
}
