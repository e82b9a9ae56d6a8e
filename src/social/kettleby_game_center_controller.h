// The player on the other game platform, which a desktop doesn't have. Two duties hold everywhere: it mends the
// profile's lists of achievements and scores, and knows his best time for a race.
#pragma once

#include "data/achievements.h"
#include "data/leaderboards.h"
#include "engine/object/component.h"
#include "handover/game_systems.h"
#include "social/services/game_center_binding.h"

class RaceEventData;

class Kettleby_GameCenterController : public Component {
 public:
  using Text = const std::string&;

  static inline Event<> PlayAuthenticatedEvent, LoggedOutEvent;
  static inline Event<Text> FailedAuthenticatedEvent, AliasChangedEvent;
  static inline Event<KickbackReason> PostGameCentreStarted;

  static void OnProfileChanged();
  // His stored score over that distance, in the tier of his car, divided by 100: 112.34 for 11.234 seconds.
  // 0 for a race that doesn't count.
  static float GetBestScoreForEvent(const RaceEventData* event);

  // ---- The player
  static bool PlayerLoggedIn() { return false; }
  static bool PlayerLoggedInAndGameCenterPicsAvailable();
  static bool PlayerAuthenticated() { return GameCenterBinding::Active().isPlayerAuthenticated(); }
  static bool GameCenterAvailable() { return GameCenterBinding::Active().isGameCenterAvailable(); }
  static void AuthenticatePlayer() { GameCenterBinding::Active().authenticateLocalPlayer(); }
  static std::string CurrentID() { return GameCenterBinding::Active().playerIdentifier(); }
  static std::string CurrentAliasRaw() { return ""; }
  static std::string CurrentAlias();
  static void SetGameCenterDisabled(bool disabled);
  static bool IsGameCenterDisabled();

  static void PullGameCenterInfo();
  static void CallbackPlayAuthenticated();
  static void CallbackPlayerLoggedOut();

  // ---- Somebody else has signed in: the game says so when it may interrupt, and starts anew
  static void ForceDeferredIDChange();
  static void CheckForDeferredIDChange();
  static void ShowGCChangedPopup(Text textID);

  // ---- Achievements and scores. True when it was news.
  static void ShowLeaderboard();
  static void ShowAchievements();
  static bool ReportScore(int score, Leaderboard leaderboard);
  static void displayScore(Leaderboard leaderboard);  // the service has it
  static bool ReportAchievement(Achievement achievement, bool display = true, bool syncOverride = false);
  static void DisplayAchievement(Achievement achievement);
  static void RegisterAchievement(Achievement achievement);  // the service has it

  // ---- What the service knows
  static void UpdateLocalAchievements(const std::vector<GameCenterAchievement>& list);
  static void UpdateLocalAchievementsMeta(const std::vector<GameCenterAchievementMetadata>& list);
  static void UpdateLocalScores(const std::vector<GameCenterScore>& list);
  static const GameCenterAchievementMetadata* MetadataOf(Achievement achievement);  // null without any
  static void SyncAchievementStatusWithGameCenter();
  static void SyncScoreStatusWithGameCenter();
  static std::string GetAchievementStringComparison();  // the game's names beside its titles

 private:
  void OnCreate() override;
  void OnFrame() override;
  void StartGameCenterWhenSafe(KickbackReason reason);
};
