// Knows who plays: owns the device's accounts, picks the one in play when the game starts, and logs it in to
// the servers. Without them the game is played on the temporary account.
#pragma once

#include "core/singleton.h"
#include "net/accounts.h"
#include "net/web_client.h"

class UserManager : public Singleton<UserManager> {
 public:
  CLASS_ENUM(RequestState, OK, WAIT, ERROR, ERROR_NO_NETWORK, ERROR_LOGIN_AUTHENTICATION, ERROR_LOGIN_BANNED,
             ERROR_SERVER_INVALID_REQUEST, ERROR_SERVER_INTERNAL_ERROR, ERROR_SERVICE_UNAVAILABLE)

  static inline Event<> LoggedInEvent, LoginFailedEvent;
  static inline Event<> UserChangedEvent;  // another user name than before
  // What the server has said at a login, for whoever keeps more of it than the account does.
  static inline Event<const JsonDict&> LoginAnswered;

  static Account* CurrentAccount();  // null before there is one

  WebClient webClient;  // builds all calls to the servers
  AccountPtr currentAccount;
  bool loggedIn = false;
  RequestState requestState = RequestState::OK;
  std::string error;  // a text id, or what the server said

  void StartConnect();
  bool ChangeUser(const AccountPtr& account);  // whether anybody was told of a new user
  bool SaveCurrentAccount();
  void Logout();
  void ResetState();  // gives up a login that is under way

  static int Number(const JsonDict& reply, std::string_view key);  // of the server's: they come as texts, too

 private:
  using Texts = std::vector<std::string>;

  void OnCreate() override;
  void OnFrame() override;

  AccountPtr ChooseAccount(std::string& gcID);
  void PlayTemporaryAccount(const std::string& gcID);
  void Play(const AccountPtr& account);
  void Connect(const AccountPtr& chosen, const std::string& gcID, const std::string& profile);
  void SetNoNetworkState();
  void OnAnswer();
  void OnLoggedIn(const JsonDict& reply);
  void OnLoginFailed(RequestState state, std::string reason);
  void UpdateUserAccountFromLogin(const JsonDict& reply);
  void UpdateCurrentAccountDeviceToken();

  std::unique_ptr<Accounts> mDeviceAccounts;
  WebRequestPtr mWebRequest;
  AccountPtr mAttemptingConnectAccount;  // whose password the login under way uses
  float mTimeToNextDeviceTokenCheck = 0;
};
