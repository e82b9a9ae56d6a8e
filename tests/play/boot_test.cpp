// The running game from its start to the home screen.
#include <gmock/gmock.h>

#include "core/localisation_manager.h"
#include "core/scene_load_manager.h"
#include "core/vexa_initialisation.h"
#include "core/vexa_system_order.h"
#include "data/race_event_query.h"
#include "engine/base/log.h"
#include "engine/object/scenes.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "platform/native_to_cs_callback.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_info.h"
#include "screens/garage/scene_manager_frontend.h"
#include "support/test_game.h"
#include "ui/currency_utils.h"
#include "ui/horizontal_list.h"
#include "ui/pop_up_manager.h"
#include "ui/vexa_screen_manager.h"

class Boot : public testing::Test {
 protected:
  Boot() { Scenes::Open("Start"); }
  bool Reach(ScreenID screen) {
    return mGame.StepUntil(
        [=] {
          const VexaScreenManager* screens = VexaScreenManager::Instance();
          return screens && screens->CurrentScreen() == screen &&
                 screens->CurrentState() == ScreenManager::State::IDLE;
        },
        1500);
  }
  // Answers whatever is said on arriving.
  void CloseNotices() {
    for (int notices = 0;
         notices < 5 && mGame.StepUntil([] { return PopUpManager::Instance()->isShowingPopUp(); }, 90);
         ++notices) {
      mGame.Step(40);
      mGame.Play("tap ConfirmButton");
      mGame.Step(40);
    }
  }

  TestGame mGame;
};

TEST_F(Boot, LeadsFromTheLogosToTheHomeScreen) {
  const LogCapture log;
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Splash"; }));
  EXPECT_FALSE(VexaInitialisation::Instance().Complete);
  ASSERT_TRUE(Reach(ScreenID::Splash));
  EXPECT_EQ(Scenes::Current(), "Frontend");
  const double since = Time::Now();
  ASSERT_TRUE(Reach(ScreenID::Home));
  EXPECT_NEAR(Time::Now() - since, 2.5, 0.1) << "the title comes, stays and goes, however fast all is loaded";
  EXPECT_TRUE(VexaSystemOrder::SystemsReady());
  EXPECT_TRUE(PlayerProfileManager::Instance()->IsEnabled());
  PlayerProfile* player = PlayerProfile::Active();
  ASSERT_TRUE(player);
  EXPECT_EQ(player->GetCurrentCar()->CarDBKey, "FordMustangGT390");
  EXPECT_TRUE(player->PlayerOwnsCurrentCar());
  EXPECT_TRUE(player->FuelTankIsFull());
  for (const LogCapture::Line& line : log.Lines()) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
}

TEST_F(Boot, BeginsAnewInTheLanguageThatTheDeviceHasNow) {
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:KickBackOnLocaleChanged");
  setenv("LANGUAGE", "de_DE", 1);
  ASSERT_TRUE(Reach(ScreenID::Splash));
  EXPECT_FALSE(PopUpManager::Instance()->isShowingPopUp()) << "the game is starting";
  ASSERT_TRUE(Reach(ScreenID::Home));
  CloseNotices();
  ASSERT_TRUE(Reach(ScreenID::Home));
  EXPECT_TRUE(VexaSystemOrder::SystemsReady());
  EXPECT_EQ(VexaSystemOrder::reasonForShutdown, AssetSystemManager::Reason::OnLocaleChanged);
  EXPECT_EQ(LocalisationManager::Translate("TEXT_BUTTON_NO_THANKS"), "NEIN, DANKE");
}

TEST_F(Boot, ARaceLeadsBackToTheScreenThatWasAskedFor) {
  ASSERT_TRUE(Reach(ScreenID::Home));
  CloseNotices();
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  screens.PushScreen(ScreenID::Legal);
  mGame.Step();
  SceneManagerFrontend::SetScreenToPushWhenInFrontend(ScreenID::Achievements);
  SceneManagerFrontend::ButtonStart();
  EXPECT_EQ(screens.CurrentScreen(), ScreenID::Dummy);
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Race"; }));
  SceneLoadManager::Instance().CompleteLoadingScene(false);

  // That was the last daily battle of the day, and the player hears what tomorrow's bring.
  RaceEventData battle;
  battle.RaceReward.CashPrize = 1000;
  RaceEventInfo::Instance().CurrentEvent = &battle;
  RaceEventInfo::Instance().IsDailyBattleEvent = true;
  for (int i = 0; i < 3; ++i) PlayerProfile::Active()->DoDailyBattle();
  SceneLoadManager::Instance().LoadScene(SceneLoadManager::Scene::Frontend);
  ASSERT_TRUE(Reach(ScreenID::Achievements));
  EXPECT_TRUE(screens.IsNominalPreviousScreen(ScreenID::Workshop));
  mGame.Step();
  ASSERT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::DailyBattle));
  const float more = RaceEventQuery::GetDailyBattleRewardMultiplier(true);
  EXPECT_THAT(PopUpManager::Instance()->GetCurrentPopUp()->BodyText,
              testing::HasSubstr(CurrencyUtils::GetCostStringBrief(3 * RoundToInt(more * 1000), 0)));
}

TEST_F(Boot, TilesAnswerAndTheBackKeyAsksBeforeLeaving) {
  ASSERT_TRUE(Reach(ScreenID::Home));
  CloseNotices();
  auto* row = World::FindFirst<HorizontalList>();
  ASSERT_TRUE(row);
  EXPECT_EQ(row->SelectedIndex(), 2);
  mGame.Play("key RightArrow");
  EXPECT_EQ(row->SelectedIndex(), 3);
  mGame.Step(60);
  const LogCapture log;
  mGame.Play("key Return");  // a tile whose screen doesn't exist yet leaves the player here
  mGame.Step(10);
  EXPECT_EQ(VexaScreenManager::Instance()->CurrentScreen(), ScreenID::Home);
  mGame.Play("key Escape");
  mGame.Step(5);
  EXPECT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::QuitApp));
}
