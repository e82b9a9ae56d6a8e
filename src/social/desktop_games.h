// The game platform of a desktop: whoever plays is signed in as himself, and what he achieves is kept in a file among
// the game's own. Its two views are screens of the game.
#pragma once

#include <map>

#include "data/leaderboards.h"
#include "engine/base/date_time.h"
#include "social/services/play_games_service.h"

class DesktopGames : public PlayGamesService {
 public:
  // By the names in the tables of achievements and leaderboards; what isn't there is still to be won or driven.
  struct Record {
    std::map<std::string, DateTime>
        Achievements;                   // when he won them, UTC; unset when it was before this file
    std::map<std::string, int> Scores;  // milliseconds, or cash
  };

  // Once, before the game's systems start. Another service that is there already stays.
  static void Install();
  static const Record& Kept();

  void Authenticate(const Answer& answer) override;
  bool IsAuthenticated() const override { return mIsSignedIn; }
  std::string UserName() const override;  // his first name, where the desktop knows it

  void ReportProgress(Text achievement, double percent, const Answer& answer) override;
  void ReportScore(int64_t score, Text board, const Answer& answer) override;
  void ShowAchievementsUI() override;
  void ShowLeaderboardUI(Text board) override;

 private:
  bool mIsSignedIn = false;
};
