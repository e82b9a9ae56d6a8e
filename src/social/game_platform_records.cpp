#include "social/game_platform_records.h"

std::vector<AchievementData> NewAchievements() {
  std::vector<AchievementData> achievements(AchievementData::kCount);
  for (size_t i = 0; i < achievements.size(); i++) achievements[i].achievement = static_cast<int>(i);
  return achievements;
}

// A time must be beaten from the first race on; cash and ranks count up from nothing.
std::vector<ScoreData> NewScores() {
  constexpr int kSixMinutes = 360'000, kOverallTime = 1, kFirstRace = 3, kLastRace = 12;
  std::vector<ScoreData> scores(ScoreData::kCount);
  for (int i = 0; i < ScoreData::kCount; i++) {
    ScoreData& score = scores[static_cast<size_t>(i)];
    score.leaderboard = i;
    if (i == kOverallTime) score.score = 10 * kSixMinutes;
    if (i >= kFirstRace && i <= kLastRace) score.score = kSixMinutes;
  }
  return scores;
}
