// The one door to the service that knows the player on this platform, and the rules for his achievements and
// scores that hold whichever it is. Both are earned and kept without any service.
#pragma once

#include <optional>

#include "data/achievements.h"
#include "data/leaderboards.h"
#include "profile/records/game_platform_records.h"

class SocialGamePlatformSelector {
 public:
  static SocialGamePlatformSelector&
  Instance();  // from the first call on, it signs in at each start of the systems

  // ---- The player
  void AuthenticatePlayer();
  bool IsPlayerLoggedIn() const;
  // Pictures are known by their players' IDs.
  bool IsPlayerLoggedInAndSocialGamePlatformPicsAvailable() const { return !GetPlayerID().empty(); }
  std::string GetPlayerID() const;
  std::string GetCurrentAlias() const;
  bool CanDisplayCurrentAlias() const;
  bool IsGamePlatformDisabled() const;
  void SetGamePlatformDisabled(bool disabled);

  // ---- Telling and showing
  void ReportAchievement(Achievement achievement);
  void ReportScore(int score, Leaderboard leaderboard);  // counts when it is better than his best
  void ShowAchievements();
  void ShowLeaderboard(std::optional<Leaderboard> leaderboard);  // all of them without one
  static void ShowPopup(const std::string& textID);

  // ---- The active profile's lists
  static AchievementData* RecordOf(Achievement achievement);  // null when it has none
  static ScoreData* RecordOf(Leaderboard leaderboard);
  static int BestScore(Leaderboard leaderboard);  // milliseconds or cash; 0 when his list has none
  static void ResetAchievements();
  static void ResetScores();
  static int GetNewOverallTime();  // the sum of his five best quarter miles
  // Stores it when it is better, then the overall time when that is; and answers the boards that have changed.
  static std::vector<Leaderboard> StoreScore(int score, Leaderboard leaderboard);

  // ---- Seconds as scores, and back. Hours are lost.
  static int ConvertTimeForGooglePlayGames(float raceTime);  // milliseconds
  static float ConvertTimeFromGooglePlayGames(int score);    // cut to hundredths
  static int ConvertTimeForGameCenter(float raceTime);       // hundredths
  static float ConvertTimeFromGameCenter(int score);
  static int ConvertTimeForGamePlatform(float raceTime) { return ConvertTimeForGooglePlayGames(raceTime); }
  static float ConvertTimeFromGamePlatform(int score) { return ConvertTimeFromGooglePlayGames(score); }

 private:
  SocialGamePlatformSelector();
};
