// ./play --show of screens that need something of whoever opens them.
#include "engine/app/showcase.h"
#include "support/played_game.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/system_screens.h"

namespace {

// A path and the screen it has to lead to. The two names can differ: the versus screen comes up as
// MultiplayerVSDummy, and the event pane inside the career map.
struct Shown {
  const char* Path;
  ScreenKey Screen;
};

class ScreenShowTest : public testing::TestWithParam<Shown> {};

// Reaching the screen isn't enough. It is checked again after a wait, so that a screen which soon
// gives way to another, or a pop-up that comes late, fails the test.
TEST_P(ScreenShowTest, ComesUpWholeWithNothingInFrontOfIt) {
  PlayedGame game;
  Showcase::Show(GetParam().Path);
  EXPECT_TRUE(game.Reach(GetParam().Screen));
  game.Wait(3);
  EXPECT_EQ(PlayedGame::CurrentScreen(), GetParam().Screen);
  EXPECT_FALSE(PopUpManager::HasPopUp());
}

// Tests are named by screen alone, so each screen may stand here only once: googletest refuses two
// tests of the same name.
INSTANTIATE_TEST_SUITE_P(Screens, ScreenShowTest,
                         testing::Values(Shown{"Screens/HomeScreen", ScreenID::Home},
                                         Shown{"Screens/ShowroomScreen", ScreenID::Showroom},
                                         Shown{"Screens/CrewProgressionScreen", ScreenID::CrewProgression},
                                         Shown{"Screens/LeagueScreen", ScreenID::League},
                                         Shown{"Screens/PauseScreen", ScreenID::Pause},
                                         Shown{"Screens/MultiplayerVersusScreen",
                                               ScreenID::MultiplayerVSDummy},
                                         Shown{"Career/EventPane", ScreenID::CareerModeMap}),
                         [](const auto& shown) { return EnumName(shown.param.Screen); });

}  // namespace
