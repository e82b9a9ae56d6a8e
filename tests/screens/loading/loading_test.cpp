/*
 * Checks what covers the screen while scenes change: the loading overlay with its blackout and
 * tips, and the quad that fades to a colour. Both advance with the frames the test steps, so the
 * checks name an alpha after a number of them. The game is a member ahead of the scene loader and
 * the overlay, as it has to stand before they are made.
 */
#include <set>

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "race/race_event_info.h"
#include "screens/loading/loading_screen_manager.h"
#include "screens/loading/tips_manager.h"
#include "support/test_game.h"
#include "ui/stack/scene_load_manager.h"
#include "widgets/loading/fade_quad.h"

namespace {

class Loading : public testing::Test {
 protected:
  TestGame game;
  SceneLoadManager* scenes = (new SceneObject("Scenes"))->Add<SceneLoadManager>();
  Ref<LoadingScreenManager> overlay = LoadingScreenManager::Instance();
};

TEST_F(Loading, CoversTheScreenAndClearsAlsoWhileTimeStandsStill) {
  overlay->StopLoadingEffects();  // as a restart does, with nothing up
  overlay->StartLoadingEffects();
  EXPECT_FALSE(overlay->IsFading());
  overlay->ClearLoadingPanel();  // as the garage does when its scene goes
  game.Step(60);
  EXPECT_TRUE(overlay->IsShowingLoading());
  EXPECT_EQ(World::Find("LoadingPips")->Get<TextSprite>()->Text, "***");
  EXPECT_FALSE(World::Find("StuffForRaceEvent"));

  Time::SetScale(0);
  overlay->StopLoadingEffects();
  EXPECT_FALSE(World::Find("TipText"));
  // 10 frames take 0.4 off the alpha though the time scale is 0; at that rate it is gone by frame
  // 25, within the 30 stepped.
  game.Step(10);
  EXPECT_TRUE(overlay->IsFading());
  EXPECT_NEAR(World::Find("LoadingScreenBlackout")->Get<Sprite>()->Tint.A, 0.6f, 0.01f);
  game.Step(20);
  EXPECT_FALSE(overlay->IsShowingLoading());
}

TEST_F(Loading, LeavesAnOnlineRaceToItsOwnScreen) {
  // Static, since CurrentEvent still points at it when the test has ended.
  static RaceEventData online;
  online.Kind = eRaceEventKind::OnlineQuickRace;
  RaceEventInfo::Instance().CurrentEvent = &online;
  scenes->RequestScene(SceneLoadManager::Scene::Race);
  overlay->StartLoadingEffects();
  EXPECT_FALSE(overlay->IsShowingLoading());
}

TEST_F(Loading, FindsTipsBeyondAGapInTheirNumbersAndGivesNoneTwiceRunning) {
  EXPECT_EQ(TipsManager::GetRandomSingleplayerTip(), "null tip");
  LocalisationManager::LoadTable(R"({"Translations": {"TEXT_LOADING_SCREEN_TIPS_000": "first",
      "TEXT_LOADING_SCREEN_MULTIPLAYER_TIPS_001": "online", "TEXT_LOADING_SCREEN_TIPS_002": "third",
      "TEXT_LOADING_SCREEN_TIPS_004": "lost"}})");
  std::set<std::string> tips;
  // Draws until both tips have come and the one that sorts first is drawn again. A repeat ends the
  // test at the assertion, so it can't go on with one tip for ever. The tip numbered 004 lies
  // behind a second gap and must not turn up.
  for (std::string tip, last; tips.size() < 2 || tip != *tips.begin(); last = tip) {
    tip = TipsManager::GetRandomSingleplayerTip();
    ASSERT_NE(tip, last);
    tips.insert(tip);
  }
  EXPECT_EQ(tips, (std::set<std::string>{"first", "third"}));
  EXPECT_EQ(TipsManager::GetRandomMultiplayerTip(), "online");
}

TEST_F(Loading, DipsToBlackAndBack) {
  const Ref quad = FadeQuad::Instance();
  const Ref sprite = quad->Get<Sprite>();
  EXPECT_FALSE(sprite->IsEnabled());
  int completions = 0;
  const Callback<> count(nullptr, [&] { ++completions; });
  // With no time to take, the fade calls back before FadeTo() returns.
  quad->FadeTo(0, 0, 0, 0, 0, count);
  EXPECT_EQ(completions, 1);
  EXPECT_FALSE(sprite->IsEnabled());

  quad->FadeTo(0, 0, 0, 1, 1, count);
  game.Step(30);
  EXPECT_NEAR(quad->GetCurrentColor().A, 0.5f, 0.01f);
  // Cutting off the fade before it costs a callback: three fades are started, two complete.
  quad->FadeTo(0, 0, 0, 0, 1, count);  // from where the first was going
  game.Step();
  EXPECT_GT(quad->GetCurrentColor().A, 0.99f);
  game.Step(61);
  EXPECT_EQ(completions, 2);
  EXPECT_FALSE(sprite->IsEnabled());
}

}  // namespace
