/*
 * Opens the home screen in a test game and watches what it brings up and which tiles it greys out.
 * Arrive() pushes the screen and steps one frame; the server's message comes some frames later, so
 * its test steps on until a popup is up or a limit of frames has passed.
 */
#include "screens/home/home_screen.h"

#include "boot/asset_system_manager.h"
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "economy/notification_manager.h"
#include "engine/base/clock.h"
#include "engine/base/digest.h"
#include "handover/game_systems.h"
#include "support/plain_pop_up.h"
#include "support/test_player.h"
#include "ui/lists/list_item.h"
#include "ui/lists/static_list.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

class Home : public testing::Test {
 protected:
  Home() { BuildTemplate("UI"); }
  void Arrive() {
    Screens().PushScreen(ScreenID::Home);
    mGame.Step();
  }
  static VexaScreenManager& Screens() { return *VexaScreenManager::Instance(); }
  static bool IsSaying() { return PopUpManager::Instance()->isShowingPopUp(); }
  static bool IsGrey(int tile) {
    return Screens().ActiveScreen()->Owner()->GetBelow<StaticList>()->GetItem(tile)->IsThisGreyedOut();
  }

  TestPlayer mGame;
};

}  // namespace

TEST_F(Home, TheServersMessageComesOnceTheTilesStandAndNotOnAReturn) {
  // With max_times at -1 the message itself sets no limit, so if it stays away after the return,
  // it is the home screen that held it back.
  mGame.PlayersAccount().IntroMessageJson =
      R"({ "id": 7, "max_times": -1, "text": ")" + ToBase64("Hello") + "\" }";
  Arrive();
  EXPECT_FALSE(IsSaying());
  ASSERT_TRUE(mGame.StepUntil(IsSaying, 40));
  PopUpManager::Instance()->PopUpScreenInstance()->OnConfirm();
  Screens().PushScreen(ScreenID::Achievements);
  mGame.Step();
  Screens().PopScreen();
  mGame.Step();
  EXPECT_EQ(Screens().CurrentScreen(), ScreenID::Home);
  EXPECT_FALSE(mGame.StepUntil(IsSaying, 40));
}

TEST_F(Home, TheProfileOpensOnceThereIsATimeInIt) {
  Arrive();
  EXPECT_TRUE(IsGrey(0));
  // Tile 1 is the control: open before there is a time, it shows that the grey is tile 0's own.
  EXPECT_FALSE(IsGrey(1));
  mGame.Player().BestOverallQuarterMileTime = 14.2f;
  Screens().RefreshTopScreen();
  mGame.Step();
  EXPECT_FALSE(IsGrey(0));
}

TEST_F(Home, IntroducesTheFeaturedCar) {
  const auto plain = MakePopUpPlain("FeatureCar");
  mGame.ExpectError("Nothing shows");
  FeatureCarDatabase::Instance().ProcessEventAssetDataString(
      R"({ "FeatureCars": [ { "Car": "AdelheimDonnerkeil", "StartDate": "01/06/2026", "EndDate": "10/06/2026",
           "TutorialUnlockEventID": 60001, "RaceEvents": [ { "EventID": 70001 } ],
           "IntroTitleString": "TEXT_LOADING", "IntroBodyString": "TEXT_LOADING" } ] })");
  // The 5th lies between the car's StartDate and EndDate, and 60001 below is its
  // TutorialUnlockEventID.
  DeviceClock::Set(DateTime(2026, 6, 5));
  mGame.Player().AddEventCompleted(60001);
  // A reference into the profile, so that the SeenTutorial set in the loop changes the profile
  // itself.
  FeatureCarProfileData& seen =
      FeatureCarController::GetFeatureCarConfig("AdelheimDonnerkeil")->GetProfileData();
  seen.StartDateElapsed = true;
  FeatureCarController::InvalidateFeatureCarCache();

  const struct {
    const char* When;
    bool Waiter, Seen, Introduced;
  } cases[] = {
      {"a reward for coming back is on its way", true, false, false},
      {"the player knows the car", false, true, false},
      {"it is new", false, false, true},
  };
  // The introduction shows in KickbackDisabled. Nothing in the loop clears it, so the case that
  // sets it has to be the last.
  for (const auto& each : cases) {
    NotificationManager::HaveLaunchedWaiter = each.Waiter;
    seen.SeenTutorial = each.Seen;
    Arrive();
    mGame.Step(3);
    EXPECT_EQ(GameSystems::KickbackDisabled, each.Introduced) << each.When;
  }
}
