// The conditions under which achievements are earned.
//
// STAND-IN: nothing is checked.
#pragma once

class AchievementChecks {
 public:
  static void CheckForCashSpentAchievement(int /*cashSpent*/) {}
  static void CheckForGoldSpentAchievement(int /*goldSpent*/) {}
};
