// What the screens after a race share.
#pragma once

#include "screens/multiplayer/multiplayer_profile_screen.h"

struct RaceReCommon {
  // The multiplayer profile screen will show the player's own.
  static void OnPlayerProfileActivate() { MultiplayerProfileScreen::IsOwnProfile = true; }

  static inline bool JustFettledEngines = false;  // the mechanic's tuning was on in that race
};
