// The conditions under which achievements are earned. Each is checked where its deed is done, and reports
// whenever it holds; only the first time is announced.
#pragma once

#include <string>

class CarGarageInstance;

class AchievementChecks {
 public:
  static void CheckForCashSpentAchievement(int cashSpent);  // ever
  static void CheckForGoldSpentAchievement(int goldSpent);

  // ---- In the garage
  static void CheckForAllUpgradesAchievement();                          // of the current car
  static bool IsCarInstanceFullyUpgraded(const CarGarageInstance& car);  // with what is on order
  static void CheckForRemoveAllRustAchievement(int bodyStage, bool hadRust);
  static void ReportColourChangeAchievement();
  static void ReportGoldPlatedAchievement();
  static void ReportUseMechanicAchievement();

  // ---- At the dealer's. The first answers its achievement's category, or nothing.
  static std::string CheckForManufacturerAchievement(const std::string& manufacturerID);
  static void CheckForFordMustangAchievement(const std::string& carKey);
  static void CheckForCarsOwnedAchievements();
  static void ReportSpeedupDeliveryAchievement();

  // ---- After a race against somebody. Its time goes to the leaderboard, too.
  static void CheckForRaceEndAchievementsAndLeaderboards(bool usingFlipColor);
  static void CheckForMarginAchievements();  // once his rival's time is final, as the results show it
};
