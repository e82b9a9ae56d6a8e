// The first prize cards of each league aren't left to chance: the game's data says what they hold, one after
// the other. The profile counts how far the player has come.
#pragma once

#include "profile/records/derevadurad_prize.h"

class DerevADuradScriptingManager {
 public:
  // That of the next card; null when chance decides. Leagues: 0 bronze, 1 silver, 2 gold.
  static DerevaduradPrizePtr GetRewardForScriptedMoment(int league);
  static void CountScriptedMoment(int league);  // it was dealt
};
