#include "profile/records/game_platform_records.h"

#include "data/achievements.h"
#include "data/leaderboards.h"

std::vector<AchievementData> NewAchievements() {
  std::vector<AchievementData> records;
  for (const Achievement& achievement : Achievements::All())
    records.push_back({.achievement = achievement.Idx()});
  return records;
}

// A time must be beaten from the first race on; cash and ranks count up from nothing.
std::vector<ScoreData> NewScores() {
  constexpr int kTime = ScoreData::baseTimeScore;
  std::vector<ScoreData> records;
  for (const Leaderboard& board : Leaderboards::All()) {
    const int score = board == Leaderboards::Entries::OverallTime ? 10 * kTime
                      : board.IsStandardRace()                    ? kTime
                                                                  : 0;
    records.push_back({.score = score, .leaderboard = board.Idx()});
  }
  return records;
}
