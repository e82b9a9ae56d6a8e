// Signs the player in to the game platform, and tells it of his achievements and scores. While he is signed out
// the game announces achievements itself, and passes them on at his next sign-in.
#pragma once

#include <optional>

#include "data/achievements.h"
#include "data/leaderboards.h"
#include "engine/object/event.h"

class GooglePlayGamesController {
 public:
  using Text = const std::string&;

  static inline bool GooglePlayGamesDisabled = false;  // screens don't offer it then

  // ---- The player. Nothing is called for one who is signed in already; without a callback, InitialLogin follows.
  static void AuthenticatePlayer(const Callback<bool>& callback = {});
  static void InitialLogin();
  static inline Event<> PlayerAuthenticatedEvent;  // at its end
  static bool PlayerAuthenticated();
  static std::string PlayerID();
  static std::string CurrentAliasRaw();
  static std::string CurrentAlias();  // in letters that the game has

  static void ReportAchievement(Achievement achievement, bool display = true);
  static void ReportScore(int score, Leaderboard leaderboard);
  static void AuthenticateAndPostScore(int score, Leaderboard leaderboard);
  static void ShowAchievements();
  static void ShowLeaderboard(std::optional<Leaderboard> leaderboard);

  // ---- Pictures of players
  static inline Event<Text, Text> PlayerPhotoLoaded;      // user, path
  static inline Event<Text, Text> PlayerPhotoLoadFailed;  // user, error
  static void PlayerPhotoLoadComplete(Text userID, Text path) { PlayerPhotoLoaded(userID, path); }
  static void PlayerPhotoLoadError(Text userID, Text error) { PlayerPhotoLoadFailed(userID, error); }
};
