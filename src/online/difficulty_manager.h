// How hard online races are for the player.
//
// STAND-IN: always the settings of the bronze league.
#pragma once

#include "online/multiplayer_database.h"

class DifficultyManager {
 public:
  static void OnProfileChanged() {}
  static const DifficultySettingsSet& LeagueSettings() {  // of the league in which he races
    return MultiplayerDatabase::Instance().Configuration.DifficultySettings.Bronze;
  }
  static void OnUpgradePurchased() {}
};
