// What the player is told about social networks.
#pragma once

class SocialUtils {
 public:
  static void ShowTwitterFollowFuelAwardPopUp() {}  // fuel for who follows us
};
