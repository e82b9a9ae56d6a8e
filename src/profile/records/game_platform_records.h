// What a profile remembers of its achievements and its best scores: a record for each achievement and each
// leaderboard of the game, at the place that is its number.
#pragma once

#include <vector>

#include "engine/base/reflect.h"

struct AchievementData {
  enum Status { locked, requested, unlocked };  // requested: earned, and not yet confirmed by the service

  int achievement = 0;
  int status = locked;

  void VisitFields(FieldVisitor& fields) { fields("a", achievement)("s", status); }
};

struct ScoreData {
  enum Status { local, posted };

  static constexpr int baseTimeScore = 360'000;  // milliseconds: the time of who has none

  int score = 0;  // milliseconds, or cash
  int leaderboard = 0;
  int status = local;

  void VisitFields(FieldVisitor& fields) { fields("sc", score)("c", leaderboard)("s", status); }
};

// Those of a new player.
std::vector<AchievementData> NewAchievements();
std::vector<ScoreData> NewScores();
