// Owns the player's accounts, and logs the one in play in to the servers.
#pragma once

#include "core/singleton.h"
#include "net/web_client.h"
#include "online/account.h"

class UserManager : public Singleton<UserManager> {
 public:
  CLASS_ENUM(RequestState, OK, WAIT, ERROR, ERROR_NO_NETWORK, ERROR_LOGIN_AUTHENTICATION, ERROR_LOGIN_BANNED,
             ERROR_SERVER_INVALID_REQUEST, ERROR_SERVER_INTERNAL_ERROR, ERROR_SERVICE_UNAVAILABLE)

  static inline Event<> LoggedInEvent, LoginFailedEvent, UserChangedEvent;

  WebClient webClient;  // builds all calls to the servers
  Account currentAccount;
  bool loggedIn = false;
  RequestState requestState = RequestState::OK;

  void StartConnect() { requestState = RequestState::WAIT; }
  void ResetState() { requestState = RequestState::OK; }
};
