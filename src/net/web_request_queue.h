// Calls to the accounts server. It logs the player in first, and waits while there is no network and during
// races.
#pragma once

#include "core/singleton.h"
#include "net/web_calls.h"

class WebRequestQueue : public Singleton<WebRequestQueue>, public WebCalls {
 public:
  WebRequestQueue() : WebCalls("WebRequestQueue::ResetQueue() abandoned request '{0}'") {}

  // Takes the place of a call of the same name that hasn't begun; nobody hears of that one again.
  void StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                 std::string hashString = {});
  void RemoveItems(std::string_view functionName);  // those that haven't begun

  bool IsOffline() const { return mOfflineTimer > 0; }
  void GoOfflineTime(float seconds) { mOfflineTimer = seconds; }
  void ProcessQueue();  // one step, as each frame makes it

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnAnswer(int status) override;
  void LogIn();

  bool mSessionTimeout = false;  // the player must log in again
  float mOfflineTimer = 0;
};
