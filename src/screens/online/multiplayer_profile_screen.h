// A player's profile: their races, cars and league.
//
// STAND-IN: there is no screen; only whose profile it would show.
#pragma once

class MultiplayerProfileScreen {
 public:
  static inline bool IsOwnProfile = false;  // set by who opens it
};
