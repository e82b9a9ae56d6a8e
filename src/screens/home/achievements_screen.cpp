// The way to the achievements and leaderboards of a game platform that shows them itself. This one has none.
#include "social/services/game_center_binding.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"

class AchievementsScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Achievements; }
  void OnActivate(bool) override {
    GameCenterBinding::Active().retrieveAchievementMetadata();
    GameCenterBinding::Active().getAchievements();
  }

  void OnPlayIcon() { VexaScreenManager::Instance()->PopScreen(); }
  void OnExitIcon() { VexaScreenManager::Instance()->PopScreen(); }
  void OnLeaderboardsIcon() { GameCenterBinding::Active().showLeaderboardOfAllTime(); }
  void OnAchievementsIcon() { GameCenterBinding::Active().showAchievements(); }
  void OnStatsIcon() {}

 private:
  METHODS(VexaScreen, OnPlayIcon, OnExitIcon, OnLeaderboardsIcon, OnAchievementsIcon, OnStatsIcon)
};
COMPONENT(AchievementsScreen)
