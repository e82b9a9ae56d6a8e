// Passes what the other game platform's service says on to its controller.
#include "social/kettleby_game_center_controller.h"

// Turns each event that it hears from GameCenterManager into static calls on the controller and
// keeps nothing itself. Where a list arrives, the handler first hands it to the controller's
// update call and then asks for the sync, which takes no list and so has to come second.
class Kettleby_GameCenterEventListener : public Component {
  using Self = Kettleby_GameCenterEventListener;
  using Controller = Kettleby_GameCenterController;
  using Text = const std::string&;

  void OnStart() override {
    GameCenterManager::playerAuthenticated.Add(this, &Self::playerAuthenticated);
    GameCenterManager::playerFailedToAuthenticate.Add(this, &Self::playerFailedToAuthenticate);
    GameCenterManager::playerLoggedOut.Add(this, &Self::playerLoggedOut);
    GameCenterManager::scoresLoaded.Add(this, &Self::scoresLoaded);
    // Scores asked for by player share the handler of the general ones, so both kinds are stored
    // and synced alike.
    GameCenterManager::scoresForPlayerIdLoaded.Add(this, &Self::scoresLoaded);
    GameCenterManager::reportScoreFinished.Add(this, &Self::reportScoreFinished);
    GameCenterManager::achievementMetadataLoaded.Add(this, &Self::achievementMetadataLoaded);
    GameCenterManager::achievementsLoaded.Add(this, &Self::achievementsLoaded);
    GameCenterManager::reportAchievementFinished.Add(this, &Self::reportAchievementFinished);
  }

  // The pull goes out before the callback, so the requests are already made when the controller
  // reacts to the sign-in.
  void playerAuthenticated() {
    Controller::PullGameCenterInfo();
    Controller::CallbackPlayAuthenticated();
  }
  void playerFailedToAuthenticate(Text error) { Controller::FailedAuthenticatedEvent(error); }
  void playerLoggedOut() { Controller::CallbackPlayerLoggedOut(); }

  void scoresLoaded(const std::vector<GameCenterScore>& scores) {
    Controller::UpdateLocalScores(scores);
    Controller::SyncScoreStatusWithGameCenter();
  }
  // The service names a board by its category text. A category that the game doesn't know gives
  // null and is passed over.
  void reportScoreFinished(Text category) {
    if (const Leaderboard* board = Leaderboards::GetByIDName(category)) Controller::displayScore(*board);
  }

  void achievementMetadataLoaded(const std::vector<GameCenterAchievementMetadata>& metadata) {
    Controller::UpdateLocalAchievementsMeta(metadata);
  }
  void achievementsLoaded(const std::vector<GameCenterAchievement>& achievements) {
    Controller::UpdateLocalAchievements(achievements);
    Controller::SyncAchievementStatusWithGameCenter();
  }
  // An unknown category registers nothing, but the pull follows either way.
  void reportAchievementFinished(Text category) {
    if (const Achievement* achievement = Achievements::GetByCategoryIDName(category))
      Controller::RegisterAchievement(*achievement);
    Controller::PullGameCenterInfo();
  }
};
COMPONENT(Kettleby_GameCenterEventListener)
