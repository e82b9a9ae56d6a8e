// By how much the bonuses of a race raise its prize: part of the career data.
#pragma once

#include "engine/base/reflect.h"

// Shares of the event's cash prize.
struct RaceEventTypeMultipliers {
  float PerfectStartCashMultiplier = 0;
  float GoodShiftsCashMultiplier = 0, OptimalShiftsCashMultiplier = 0;  // for each change of gear
  float RaceLoseCashMultiplier = 0;                                     // instead of the prize

  RECORD(PerfectStartCashMultiplier, GoodShiftsCashMultiplier, OptimalShiftsCashMultiplier,
         RaceLoseCashMultiplier)

  bool operator==(const RaceEventTypeMultipliers&) const = default;
};

// On the second day in a row, the third, and from then on.
struct DailyBattleMultipliers : RaceEventTypeMultipliers {
  float OneDaysInARow = 0, TwoDaysInARow = 0, ThreeDaysInARow = 0;
  RECORD_FROM(RaceEventTypeMultipliers, OneDaysInARow, TwoDaysInARow, ThreeDaysInARow)
};

struct ZaduVadOvuzaMultipliers {
  int BaseRewardT1 = 100, BaseRewardT2 = 350, BaseRewardT3 = 800, BaseRewardT4 = 1200, BaseRewardT5 = 2200;
  RECORD(BaseRewardT1, BaseRewardT2, BaseRewardT3, BaseRewardT4, BaseRewardT5)
};

struct RewardsMultipliers {
  // A livery pays for each race by what it has cost.
  float LiveryWinCashMultiplier = 0, LiveryWinGoldMultiplier = 0;
  float LiveryWinTier1Multiplier = 0, LiveryWinTier2Multiplier = 0, LiveryWinTier3Multiplier = 0,
        LiveryWinTier4Multiplier = 0, LiveryWinTier5Multiplier = 0;
  RaceEventTypeMultipliers RegulationRaceMultipliers, LadderRaceMultipliers, CrewBattleRaceMultipliers,
      RestrictionRaceMultipliers, CarSpecificRaceMultipliers, ManufacturerSpecificRaceMultipliers,
      ChallengeRaceMultipliers;
  RaceEventTypeMultipliers FinalCrewBattleMultipliers;  // without any, the last race pays like the others
  ::DailyBattleMultipliers DailyBattleMultipliers;
  ::ZaduVadOvuzaMultipliers ZaduVadOvuzaMultipliers;

  RECORD(LiveryWinCashMultiplier, LiveryWinGoldMultiplier, LiveryWinTier1Multiplier, LiveryWinTier2Multiplier,
         LiveryWinTier3Multiplier, LiveryWinTier4Multiplier, LiveryWinTier5Multiplier,
         RegulationRaceMultipliers, LadderRaceMultipliers, CrewBattleRaceMultipliers,
         RestrictionRaceMultipliers, CarSpecificRaceMultipliers, ManufacturerSpecificRaceMultipliers,
         ChallengeRaceMultipliers, FinalCrewBattleMultipliers, DailyBattleMultipliers,
         ZaduVadOvuzaMultipliers)
};
