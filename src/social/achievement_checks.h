// The conditions under which achievements are earned.
//
// STAND-IN: nothing is checked.
#pragma once

#include <string>

class AchievementChecks {
 public:
  static void CheckForCashSpentAchievement(int /*cashSpent*/) {}
  static void CheckForGoldSpentAchievement(int /*goldSpent*/) {}
  static void CheckForFullyUpgradedCarAchievement() {}
  static void CheckForRemoveAllRustAchievement(int /*bodyStage*/, bool /*hadRust*/) {}
  static void CheckForManufacturerAchievement(const std::string& /*manufacturerID*/) {}
  static void CheckForNamedCarAchievement(const std::string& /*carKey*/) {}
  static void CheckForCarsOwnedAchievements() {}
  static void ReportSpeedUpDeliveryAchievement() {}
  static void ReportColourChangeAchievement() {}
  static void ReportGoldPlatedAchievement() {}
  static void ReportUseMechanicAchievement() {}
  static void CheckForRaceEndAchievementsAndLeaderboards(bool /*hasFlipPaint*/) {}
};
