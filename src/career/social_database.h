// What sharing and coming back pay.
#pragma once

#include "race/social_data.h"

class SocialDatabase {
 public:
  static inline float RewardMultiplier = 1;  // a tenth after a race, set by that screen

  static const ::SocialData& SocialData();
  // Cash, by the highest tier that the player has opened.
  static int GetCashRewardForTwitter();
  static int GetCashRewardForNewTierInactivity();
};
