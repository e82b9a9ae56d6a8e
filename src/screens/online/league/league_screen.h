// The player's place in his league, after an online race.
//
// STAND-IN: there is no screen; only what it would be told.
#pragma once

#include "engine/base/reflect.h"

class LeagueScreen {
 public:
  CLASS_ENUM(eMode, CONTINUE_LEAGUE, STARTING_NEW_LEAGUE, OFFERING_RESTART)

  static inline eMode Mode = eMode::CONTINUE_LEAGUE;  // set by who opens it
};
