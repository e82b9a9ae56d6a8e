// What the player is told about social networks.
//
// STAND-IN: no popup and no fuel.
#pragma once

class SocialUtils {
 public:
  static void ShowTwitterFollowFuelAwardPopUp() {}  // fuel for who follows us
};
