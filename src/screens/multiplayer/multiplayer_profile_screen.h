// A player's profile: their races, cars and league.
#pragma once

class MultiplayerProfileScreen {
 public:
  static inline bool IsOwnProfile = false;  // set by who opens it
};
