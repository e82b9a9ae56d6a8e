// The race server's clock, for what lasts a limited time. Until the server has told the time, and after each
// pause of the game, it is the game's own clock.
#pragma once

#include "core/vexa_date_time.h"
#include "engine/object/callback.h"
#include "engine/object/object.h"

struct ServerReply;

class ServerSynchronisedTime : public PlainObject {
 public:
  using RequestCallback = Callback<bool /*requestSuccessful*/, DateTime /*serverTime*/>;

  static ServerSynchronisedTime& Instance();
  static void Create();  // from then on it asks the server at each login, and when the game goes on

  DateTime GetDateTime() const;
  bool ServerTimeValid() const { return mServerTimeValid; }
  std::string ToString() const;

  // False when the time is known already, or there is no network; the callback isn't called then. A new
  // request takes the place of one that is under way, whose callback is dropped.
  bool RequestServerTime(RequestCallback onFinished = {});
  bool RequestInProgress() const { return mRequestInProgress; }
  void ForceKillPendingRequests();

 private:
  void OnSuspendApp();
  void OnResumeApp();
  void OnUserLogin();
  void OnRequestFinished(const ServerReply& reply);
  void Forget();
  void CallCallbacks();

  DateTime mServerTimeUTC = DateTime::Max();  // when its answer came,
  TimeSpan mUptime;                           // and how long the device had been running then
  bool mServerTimeValid = false, mRequestInProgress = false;
  RequestCallback mRequestCallbacks;
};
