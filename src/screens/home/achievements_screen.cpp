// The way to the achievements and leaderboards of a game platform that shows them itself. This one has none.
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"

class AchievementsScreen : public VexaScreen {
 public:
  ScreenID ID() const override { return ScreenID::Achievements; }
  void OnDeactivate() override {}

  void OnPlayIcon() { VexaScreenManager::Instance()->PopScreen(); }
  void OnExitIcon() { VexaScreenManager::Instance()->PopScreen(); }
  void OnLeaderboardsIcon() {}
  void OnAchievementsIcon() {}
  void OnStatsIcon() {}

 private:
  METHODS(VexaScreen, OnPlayIcon, OnExitIcon, OnLeaderboardsIcon, OnAchievementsIcon, OnStatsIcon)
};
COMPONENT(AchievementsScreen)
