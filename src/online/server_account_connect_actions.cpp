/*
 * Carries out what the account asks of the game after a login. The login sets mShouldCheckWhenCan;
 * OnFrame then waits until GameSystems allows a kickback and picks a popup by the account's
 * action, which Tell shows with the account's text. While mDisplayingPopup is set, OnFrame does
 * nothing; the confirm handlers and the next login clear it.
 */
#include "online/server_account_connect_actions.h"

#include "core/vexa_platform.h"
#include "handover/game_systems.h"
#include "net/polled_network_state.h"
#include "net/user_manager.h"
#include "net/web_request_queue.h"
#include "net/web_request_queue_ziz.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(ServerAccountConnectActions)

void ServerAccountConnectActions::OnCreate() {
  UserManager::LoggedInEvent.Add(this, &ServerAccountConnectActions::OnUserLoggedIn);
}

void ServerAccountConnectActions::OnUserLoggedIn() {
  mShouldCheckWhenCan = true;
  mDisplayingPopup = false;
}

void ServerAccountConnectActions::OnFrame() {
  if (!mShouldCheckWhenCan || mDisplayingPopup || !GameSystems::SafeToKickback()) return;
  const Account* account = UserManager::CurrentAccount();
  // Without an account the action is None, so the check ends quietly, and the calls of Tell below
  // can count on an account.
  const auto action = account ? static_cast<eAction>(account->ClientAction) : eAction::None;
  switch (action) {
    case eAction::AllowOfflineProgress:
      return Tell("Accounts/ServerAction", &ServerAccountConnectActions::OkActionResponse);
    case eAction::BlockAllProgressPromptAppStore:
      return Tell("Accounts/ServerActionUpdate", &ServerAccountConnectActions::OnYesSirIWillUpdate);
    case eAction::BlockAllProgress:
    case eAction::BlockAllProgressTillLatestAssetDBDownloaded:
      return Tell("Accounts/ServerActionBlock", nullptr);  // it stays, and the game with it
    case eAction::None:
      if (account && !account->ClientActionTextBody.empty())
        return Tell("Accounts/ServerAction", &ServerAccountConnectActions::OkActionResponse);
  }
  // Reached only when there is nothing to tell. The branches above return first, so a popup that
  // was refused leaves the check pending.
  mShouldCheckWhenCan = false;
}

void ServerAccountConnectActions::DisableOnlineConnection() {
  PolledNetworkState::ForceOffline();
  WebRequestQueue::Instance().ResetQueue();
  WebRequestQueueZIZ::Instance().ResetQueue();
}

// Tried again in the next frame when something else is shown.
void ServerAccountConnectActions::Tell(const char* popUpName,
                                       void (ServerAccountConnectActions::*onConfirm)()) {
  const Account& account = *UserManager::CurrentAccount();
  // Comes before the popup and is repeated with each new try, so the connection is cut even while
  // the popup can't be shown yet. A mere message, with action None, leaves it open.
  if (static_cast<eAction>(account.ClientAction) != eAction::None) DisableOnlineConnection();
  PopUp popUp = PopUp::Named(popUpName);
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = true;
  popUp.Title = account.ClientActionTextTitle;
  popUp.BodyText = account.ClientActionTextBody;
  if (onConfirm) popUp.ConfirmAction = {this, onConfirm};
  mDisplayingPopup = PopUpManager::Instance()->TryShowPopUp(popUp);
}

void ServerAccountConnectActions::OnDeviceOlderThanProfileVersion() {
  PopUp popUp = PopUp::Named("Accounts/NewerProfile");
  popUp.ConfirmAction = {this, &ServerAccountConnectActions::OnYesSirIWillUpdate};
  mDisplayingPopup = PopUpManager::Instance()->TryShowPopUp(popUp);
}

void ServerAccountConnectActions::OkActionResponse() {
  mShouldCheckWhenCan = mDisplayingPopup = false;
}

void ServerAccountConnectActions::OnYesSirIWillUpdate() {
  BasePlatform::ActivePlatform().OpenURL(VexaPlatform::GetPlatformUpdateURL());
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnClientOutOfDate);
  // mShouldCheckWhenCan isn't touched: if it is set and the account still asks for the update,
  // OnFrame shows the popup again.
  mDisplayingPopup = false;
}
