// How many prize cards of each kind are left to be dealt, how many scripted ones have been, and those that lie before
// the player: he finds them there when he comes back.
#pragma once

#include "profile/records/derevadurad_prize.h"
#include "profile/topics/topic.h"

// clang-format off
#define PRIZE_POOLS_FIELDS(FIELD) \
  FIELD(int, ScriptedMomentsBronze, "smb2", 1, 1) \
  FIELD(int, ScriptedMomentsSilver, "sms2", 1, 1) \
  FIELD(int, ScriptedMomentsGold, "smg2", 1, 1) \
  FIELD(int, NumberOfSportsCarPiecesRemaining, "sgsp") \
  FIELD(int, NumberOfDesiribleCarPiecesRemaining, "sgdp") \
  FIELD(int, NumberOfCommonCarPiecesRemaining, "sgcp") \
  FIELD(int, NumberOfTinyCashRewardsRemaining, "tcrr") \
  FIELD(int, NumberOfSmallCashRewardsRemaining, "scrr") \
  FIELD(int, NumberOfMediumCashRewardsRemaining, "mcrr") \
  FIELD(int, NumberOfLargeCashRewardsRemaining, "lcrr") \
  FIELD(int, NumberOfHugeCashRewardsRemaining, "hcrr") \
  FIELD(int, NumberOfTinyGoldRewardsRemaining, "tgrr") \
  FIELD(int, NumberOfSmallGoldRewardsRemaining, "sgrr") \
  FIELD(int, NumberOfMediumGoldRewardsRemaining, "mgrr") \
  FIELD(int, NumberOfLargeGoldRewardsRemaining, "lgrr") \
  FIELD(int, NumberOfHugeGoldRewardsRemaining, "hgrr") \
  FIELD(int, NumberOfUpgradeRewardsRemaining, "sgfu") \
  FIELD(int, NumberOfFuelRefillsRemaining, "sgft") \
  FIELD(int, NumberOfFuelPipsRewardsRemaining, "sgfp") \
  FIELD(int, NumberOfTinyRPRewardsRemaining, "trrp") \
  FIELD(int, NumberOfSmallRPRewardsRemaining, "srrp") \
  FIELD(int, NumberOfMediumRPRewardsRemaining, "mrrp") \
  FIELD(int, NumberOfLargeRPRewardsRemaining, "lrrp") \
  FIELD(int, NumberOfHugeRPRewardsRemaining, "hrrp") \
  FIELD(int, NumberOfProTunerRewardsRemaining, "nptr") \
  FIELD(int, NumberOfN20ManiacRewardsRemaining, "nnmr") \
  FIELD(int, NumberOfTireCrewRewardsRemaining, "ntcr") \
  FIELD(int, CardsToDeal, "pcdn") \
  FIELD(std::vector<DerevaduradPrizePtr>, CardsOnTable, "pcds") \
  FIELD(int, CardsLeague, "pcdl") \
  FIELD(bool, CardIsForMysteryRacer, "pcdm")
// clang-format on

PROFILE_TOPIC(PrizePools, PRIZE_POOLS_FIELDS)
