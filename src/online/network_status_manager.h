// Asks the race server now and then whether online races are open.
#pragma once

class NetworkStatusManager {
 public:
  static NetworkStatusManager& Instance() {
    static NetworkStatusManager manager;
    return manager;
  }
  float PollFrequency = 0;  // seconds from one question to the next; 0: only when it is told to
};
