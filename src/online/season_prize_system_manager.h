// Hands out what the player has won in a season of online races.
//
// STAND-IN: it hands out nothing.
#pragma once

class SeasonPrizeSystemManager {
 public:
  static SeasonPrizeSystemManager& Instance() {
    static SeasonPrizeSystemManager manager;
    return manager;
  }
  void OnUserChanged() {}
};
