// The player's run of online wins.
//
// STAND-IN: it only counts them, and there is no mystery racer.
#pragma once

#include "engine/object/event.h"

class StreakManager {
 public:
  static inline Event<> StreakCompleted;

  static void UpdateStreak(bool won) { sWins = won ? sWins + 1 : 0; }
  static int CurrentStreak() { return sWins; }
  static int CurrentTripleStreak() { return 0; }
  static bool LastOpponentWasMysteryRacer() { return false; }

 private:
  static inline int sWins = 0;
};
