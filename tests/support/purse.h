// Leaves a player with just so much money.
#pragma once

#include "profile/player_profile.h"

// Emptying the purse first makes the result independent of what was there: from 500, SetCash(200)
// goes to 0 and then to 200.
inline void SetCash(int cash, PlayerProfile& player = Player()) {
  player.SpendCash(player.GetCurrentCash());
  player.AddCash(cash);
}

inline void SetGold(int gold, PlayerProfile& player = Player()) {
  player.SpendGold(player.GetCurrentGold());
  player.AddGold(gold);
}

inline void SetMoney(int cash, int gold, PlayerProfile& player = Player()) {
  SetCash(cash, player);
  SetGold(gold, player);
}
