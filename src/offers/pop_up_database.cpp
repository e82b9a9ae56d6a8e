/*
 * Builds the popups that several screens share and sends them on their way. Most start from a
 * named popup, get their texts and go through Show, which attaches the actions and passes on the
 * answer of TryShowPopUp. The one for an unlocked tier is handed to Attention instead. The two
 * callbacks are static, so that other popups can take their addresses as actions, and both open
 * the shop through OpenShop.
 */
#include "offers/pop_up_database.h"

#include <array>

#include "handover/shop.h"
#include "online/multiplayer_utils.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// Both actions are overwritten, even by empty ones, so whatever the popup had before is lost. Pass
// them as arguments.
bool Show(PopUp popUp, const PopUpButtonAction& onConfirm = {}, const PopUpButtonAction& onCancel = {}) {
  popUp.ConfirmAction = onConfirm;
  popUp.CancelAction = onCancel;
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

void OpenShop(ShopItemType wanted) {
  // The wanted type is set before the screen is pushed, since the shop takes it up when it opens.
  Handover::Shop.InitialiseForSelectPurchase(wanted);
  const std::array history{ScreenID::ShopOverview};
  VexaScreenManager::Instance()->PushScreenWithFakedHistory(ScreenID::Shop, history);
}

}  // namespace

void PopUpDatabaseCommon::ShowLeaderboardErrorPopup(const PopUpButtonAction& actionSkip,
                                                    const std::string& skipString) const {
  PopUp popUp = PopUp::Named("Common/LeaderboardError");
  // Otherwise the text that belongs to the named popup stays.
  if (MultiplayerUtils::IsServerUnavailable()) popUp.BodyText = "TEXT_MULTIPLAYER_UNAVAILABLE";
  popUp.ConfirmText = skipString;
  Show(popUp, actionSkip);
}

void PopUpDatabaseCommon::ShowTierUnlocked(const PopUpButtonAction& action) const {
  PopUp popUp = PopUp::Named("Common/TierUnlocked");
  popUp.ConfirmAction = action;
  Attention::Await({.Says = popUp, .At = ScreenID::CareerModeMap});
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
  // Show takes the confirm action first, while this method takes the cancel action first.
  return Show(popUp, onConfirm, onCancel);
}

void PopUpDatabaseCommon::Callback_OnGetMoreGold() {
  OpenShop(ShopItemType::Gold);
}
void PopUpDatabaseCommon::Callback_OnGetMoreCash() {
  OpenShop(ShopItemType::Cash);
}
