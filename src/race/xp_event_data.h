// What gives experience, and how much of it a level takes: part of the career data. XPDatabase has the rules.
#pragma once

#include "engine/base/reflect.h"

struct XPEventData {
  int XPForRaceEvent = 0, XPForCrewMember = 0, XPForCrewBoss = 0;  // when the event has none of its own
  int XPForPurchase = 0;
  // For each sort of upgrade, and so many per cent more for each level.
  int XPForEngineUpgrade = 0, XPStageEngineModifier = 0;
  int XPForTurboUpgrade = 0, XPStageTurboModifier = 0;
  int XPForIntakeUpgrade = 0, XPStageIntakeModifier = 0;
  int XPForNitrousUpgrade = 0, XPStageNitrousModifier = 0;
  int XPForBodyUpgrade = 0, XPStageBodyModifier = 0;
  int XPForTyresUpgrade = 0, XPStageTyresModifier = 0;
  int XPForTransUpgrade = 0, XPStageTransModifier = 0;
  int XPForAchievement = 0;
  int XPForEvent = 0;
  int XPLossModifier = 0;  // per cent of the experience of a race, for one that was lost
  int XPTierModifier = 0;  // per cent more for each tier
  int LevelUpBaseXP = 0, LevelUpIncrementPercent = 0;
  int LevelUpBaseGold = 0, LevelUpIncrementPercentGold = 0;

  RECORD(XPForRaceEvent, XPForCrewMember, XPForCrewBoss, XPForPurchase, XPForEngineUpgrade,
         XPStageEngineModifier, XPForTurboUpgrade, XPStageTurboModifier, XPForIntakeUpgrade,
         XPStageIntakeModifier, XPForNitrousUpgrade, XPStageNitrousModifier, XPForBodyUpgrade,
         XPStageBodyModifier, XPForTyresUpgrade, XPStageTyresModifier, XPForTransUpgrade,
         XPStageTransModifier, XPForAchievement, XPForEvent, XPLossModifier, XPTierModifier, LevelUpBaseXP,
         LevelUpIncrementPercent, LevelUpBaseGold, LevelUpIncrementPercentGold)
};
