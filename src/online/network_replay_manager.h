// The recorded races of the player's present run of online races.
//
// STAND-IN: none are kept.
#pragma once

class NetworkReplayManager {
 public:
  static NetworkReplayManager& Instance() {
    static NetworkReplayManager manager;
    return manager;
  }
  int GetCurrentRPBank(bool /*withBonus*/) const { return 0; }
  void RemoveLastReplayFromBank(int /*tripleStreak*/) {}

  int RestartLoseCount = 0;  // losses in a row
};
