// What sharing, inviting and coming back give: part of the career data.
#pragma once

#include "engine/base/reflect.h"

// For players who stay away just after they have opened a tier.
struct NewTierInactivityData {
  // One amount for each of the five tiers, in steps of 1000 by default: tier 3 gives 3000.
  int Tier1CashReward = 1000, Tier2CashReward = 2000, Tier3CashReward = 3000, Tier4CashReward = 4000,
      Tier5CashReward = 5000;
  int MaxRewards = 3;
  // 168 hours are seven days.
  int HoursBeforeTrigger = 168;
  int RequiredRacesBetween = 1;
  bool Enabled = true;

  // Names each field above, in the same order; a new field has to be entered here as well.
  RECORD(Tier1CashReward, Tier2CashReward, Tier3CashReward, Tier4CashReward, Tier5CashReward, MaxRewards,
         HoursBeforeTrigger, RequiredRacesBetween, Enabled)
};

// Holds the numbers only. Nothing in here counts, compares or enforces a limit, so a changed
// default acts only through the code that reads it.
struct SocialData {
  int FacebookInviteFuelGain = 1, EmailInviteFuelGain = 1, SMSInviteFuelGain = 1;
  int FacebookLikeFuelGain = 10, TwitterFollowFuelGain = 10;
  int FuelsPerSocialPerTime = 3, FuelGiftTimeRegionHours = 24;
  // By default each step adds 10, from 10 for T1 to 50 for T5.
  int TwitterCashRewardT1 = 10, TwitterCashRewardT2 = 20, TwitterCashRewardT3 = 30, TwitterCashRewardT4 = 40,
      TwitterCashRewardT5 = 50;
  int FacebookSSOReward = 0;                                          // gold
  int TwitterCashRewardTimeHours = 24, TwitterCashRewardAllowed = 3;  // so many within so many hours
  int NumberClockChangesForPunishment = 5;
  bool KtWebTimeRequestsEnabled = true;
  int ClockBackCheckTolerance = 60, ClockOSUTCheckTolerance = 5, ClockServerCheckTolerance = 10,
      ClockChangeResetTime = 168;
  int NumberRacesRequiredInactivityReward = 3;  // since the last one
  int MaxNumberInactivityRewards = 5;           // ever
  bool VideoCaptureEnabled = true;
  // A nested record with its own switch and its own limits: by default 3 rewards with 1 race
  // between them, apart from the 5 rewards and 3 races just above.
  NewTierInactivityData NewTierInactivity;

  RECORD(FacebookInviteFuelGain, EmailInviteFuelGain, SMSInviteFuelGain, FacebookLikeFuelGain,
         TwitterFollowFuelGain, FuelsPerSocialPerTime, FuelGiftTimeRegionHours, TwitterCashRewardT1,
         TwitterCashRewardT2, TwitterCashRewardT3, TwitterCashRewardT4, TwitterCashRewardT5,
         FacebookSSOReward, TwitterCashRewardTimeHours, TwitterCashRewardAllowed,
         NumberClockChangesForPunishment, KtWebTimeRequestsEnabled, ClockBackCheckTolerance,
         ClockOSUTCheckTolerance, ClockServerCheckTolerance, ClockChangeResetTime,
         NumberRacesRequiredInactivityReward, MaxNumberInactivityRewards, VideoCaptureEnabled,
         NewTierInactivity)
};
