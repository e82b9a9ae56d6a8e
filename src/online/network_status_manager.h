// Asks the race server now and then which seasons there are and how the player stands: in the frontend, while
// he is logged in and nothing else wants his attention.
#pragma once

#include "core/singleton.h"
#include "engine/base/json.h"

class NetworkStatusManager : public Singleton<NetworkStatusManager> {
 public:
  // What the server has answered, for whoever shows seasons.
  static inline Event<const JsonDict&> StatusReceived;

  static inline float PollFrequency = 600;  // seconds; 0: only when it is told to. A login may set it

  void ForcePollServer();  // in a second
  void ResetPollTimer() { mPollTimer = PollFrequency; }
  float TimeLeftTillNextPollSeconds() const { return mPollTimer; }
  static bool WaitingForWebRequests();
  static bool ShouldPoll();

  METHODS(Component, ForcePollServer)

 private:
  void OnCreate() override;
  void OnFrame() override;
  void HandleStatusResult(int userID, const std::string& content, const std::string& error, int status);

  float mPollTimer = 0;  // at 0 it waits for an answer, or until it is told to ask
};
