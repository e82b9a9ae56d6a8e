// Asks the player now and then, at a happy moment, to rate the game in its store. The question is the
// platform's to show; a desktop has no store, and declines for him.
#pragma once

#include "engine/base/date_time.h"

enum class RateTheAppTrigger { BUYACAR, TIERPROGRESS, BEATCREWMEMBER };

class RateTheAppNagger {
 public:
  static void Init();  // the time until the first question begins

  static bool ShouldShowPrompt(RateTheAppTrigger trigger);  // a yes uses up a trigger that asks only once
  static void DoShowPrompt();
  static void TryShowPrompt(RateTheAppTrigger trigger);

 private:
  static inline DateTime LastTryShowPrompt;
};
