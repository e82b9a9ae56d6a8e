// What the screens after a race share.
//
// STAND-IN: only says whose profile is shown; no player's card is built.
#pragma once

#include "screens/online/multiplayer_profile_screen.h"

struct RaceReCommon {
  // The multiplayer profile screen will show the player's own.
  static void OnPlayerProfileActivate() { MultiplayerProfileScreen::IsOwnProfile = true; }
};
