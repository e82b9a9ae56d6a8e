// Asks the race server now and then which seasons there are and how the player stands: in the frontend, while
// he is logged in and nothing else wants his attention.
#pragma once

#include "core/singleton.h"

struct ServerReply;

class NetworkStatusManager : public Singleton<NetworkStatusManager> {
 public:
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
  void HandleStatusResult(const ServerReply& reply);

  float mPollTimer = 0;  // at 0 it waits for an answer, or until it is told to ask
};
