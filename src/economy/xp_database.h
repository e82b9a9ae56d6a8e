// Experience: what gives it, and what a level takes.
#pragma once

#include "profile/player_profile.h"

class XPDatabase {
 public:
  static XPDatabase& Instance() {
    static XPDatabase database;
    return database;
  }
  void AddPlayerXP(int xp) { PlayerProfile::Active()->AddPlayerXP(xp); }
};
