// The conditions under which achievements are earned.
//
// STAND-IN: nothing is checked.
#pragma once

class AchievementChecks {
 public:
  static void CheckForCashSpentAchievement(int /*cashSpent*/) {}
  static void CheckForGoldSpentAchievement(int /*goldSpent*/) {}
  static void CheckForFullyUpgradedCarAchievement() {}
  static void CheckForRemoveAllRustAchievement(int /*bodyStage*/, bool /*hadRust*/) {}
  static void ReportColourChangeAchievement() {}
  static void ReportUseMechanicAchievement() {}
};
