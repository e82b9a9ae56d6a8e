// A player's profile: their races, cars and league.
//
// STAND-IN: there is no screen; only whose profile it would show.
#pragma once

#include <memory>

class PlayerInfo;

class MultiplayerProfileScreen {
 public:
  static inline bool IsOwnProfile = false;                    // set by who opens it
  static inline std::shared_ptr<PlayerInfo> LocalPlayerInfo;  // the same
};
