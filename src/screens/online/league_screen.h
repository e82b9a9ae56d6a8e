// The player's place in his league, after an online race.
//
// STAND-IN: there is no screen; only what it would be told.
#pragma once

class LeagueScreen {
 public:
  static inline int Mode = 0;  // set by who opens it
};
