// The fuel that a player gets, once, for following the game on Twitter.
#pragma once

class SocialUtils {
 public:
  static void ShowTwitterFollowFuelAwardPopUp();
  static int getTwitterFollowFuelAmount();
  static void GiveTwitterFollowFuelReward();
};
