// The steps of the boot, the logos that run meanwhile, the systems that start at its end, and the way from
// scene to scene. tests/play/boot_test.cpp plays it all together.
#include <gmock/gmock.h>

#include "boot/systems.h"
#include "boot/vexa_initialisation.h"
#include "boot/vexa_system_order.h"
#include "engine/base/file.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "handover/game_systems.h"
#include "net/user_manager.h"
#include "online/asset_background_downloader.h"
#include "platform/application_version.h"
#include "platform/file_utils.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_info.h"
#include "support/test_game.h"
#include "texts/dynamic_font_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// The shared setup of the tests that need a running game. Most of them call Init themselves and
// then drive frames by hand through mGame. They set okToGoBig where no logos are there to do it,
// so each test decides when heavy work may begin.
class Boots : public testing::Test {
 protected:
  Boots() : mBoot(VexaInitialisation::Instance()) {}

  // Declared before mBoot and so built first: VexaInitialisation::Instance() is asked for only
  // when the test game stands.
  TestGame mGame;
  VexaInitialisation& mBoot;
};

// ---- The steps

TEST_F(Boots, HeavyStepsWaitForAStillPicture) {
  // The first call starts a boot spread over frames. The second is refused because one is already
  // under way, and the call at the end because the boot is complete.
  ASSERT_TRUE(mBoot.Init(true));
  EXPECT_FALSE(mBoot.Init(true));
  // Few enough frames that later steps can't have had their turn: the profile manager is made by
  // now, the scene manager isn't.
  mGame.Step(10);
  EXPECT_TRUE(PlayerProfileManager::IfThere());
  EXPECT_FALSE(SceneLoadManager::IfThere()) << "one step in a frame";
  // Even after 100 frames the boot stays before UserManager, since okToGoBig is still false. More
  // frames alone don't get it any further.
  mGame.Step(90);
  EXPECT_TRUE(SceneLoadManager::IfThere());
  EXPECT_FALSE(UserManager::IfThere()) << "the first of the heavy ones";

  mBoot.okToGoBig = true;
  mGame.Step(1);
  EXPECT_TRUE(UserManager::IfThere());
  EXPECT_TRUE(mGame.StepUntil([&] { return mBoot.Complete; }, 60));
  EXPECT_TRUE(DynamicFontManager::IfThere());
  EXPECT_FALSE(mBoot.Init(false));
}

TEST_F(Boots, AtOnceWhenAnotherSceneIsTheFirst) {
  // With false the whole boot runs inside the call. Complete is set before any frame has passed,
  // and nothing waits for okToGoBig.
  EXPECT_TRUE(mBoot.Init(false));
  EXPECT_TRUE(mBoot.Complete);
  mGame.Step(2);
  EXPECT_EQ(VexaScreenManager::Instance()->CurrentScreen(), ScreenID::Dummy);
}

TEST(BootWithoutItsScreens, EndsAndSaysWhy) {
  // A lone brace is JSON that never closes, so the UI templates can't be read. The files are laid
  // over before App exists, so that its start already meets them.
  const auto damaged = std::make_shared<Content::Files>();
  (*damaged)["templates/UI.json"] = "{";
  Content::LayOver(damaged);
  App app({.Headless = true, .Drawing = false, .Frames = 900});
  try {
    // The run has to end in a std::runtime_error. If it returns normally, FAIL reports it, and an
    // exception of another type isn't caught here.
    app.Run("Splash");
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_NE(std::string(error.what()).find("The game can't start"), std::string::npos) << error.what();
  }
}

TEST_F(Boots, ForgetsTheBundlesOfAnOlderVersion) {
  const std::string marker = FileUtils::TemporaryCachePath() + "/LastVersionCleared";
  const std::string bundle = DataFolder() + "/bundles/falcon@1.vexa-bundle";
  const std::vector<VexaIDInfo> steps = VexaInitialisation::Initialisers();
  // The step is looked up by name in the boot's own list, so renaming it there ends the test at
  // the assertion instead of dereferencing the end of the list.
  const auto clear = std::ranges::find(steps, std::string_view("ClearSkarnCache"), &VexaIDInfo::name);
  ASSERT_NE(clear, steps.end());
  // An older version and a text that is no version both clear the bundles; the built version and a
  // newer one leave them alone.
  for (const auto& [cleared, stays] : {std::pair{"0.0.1", false},
                                       {"no version", false},
                                       {ApplicationVersion::kBuilt, true},
                                       {"999.1", true}}) {
    // Both files are written anew in each round, because the round before may have deleted the
    // bundle and changed the marker.
    WriteFile(bundle, "");
    WriteFile(marker, cleared);
    clear->callMe();
    EXPECT_EQ(FileExists(bundle), stays) << cleared;
    // After clearing, the marker holds the current version, so the next start has nothing to
    // clear. Otherwise it keeps its text.
    EXPECT_EQ(ReadFile(marker), stays ? cleared : ApplicationVersion::Current());
  }
}

TEST_F(Boots, CountsTheMinutesOfPlay) {
  mBoot.okToGoBig = true;
  ASSERT_TRUE(mBoot.Init(false));
  ASSERT_TRUE(mGame.StepUntil([] { return PlayerProfile::Active(); }));
  const int before = PlayerProfile::Active()->TotalPlayTime;
  // Four frames of 0.25 make a second, so wait(61) runs 244 frames. That is one full minute and a
  // second to spare, too little for a second minute.
  const auto wait = [](int seconds) {
    for (int i = 0; i < 4 * seconds; ++i) Frame::Run(0.25);
  };
  wait(61);
  EXPECT_EQ(PlayerProfile::Active()->TotalPlayTime, before + 1);
  // At scale 0 the same 61 seconds of frames add nothing, so time that stands still isn't counted
  // as play.
  Time::SetScale(0);
  wait(61);
  EXPECT_EQ(PlayerProfile::Active()->TotalPlayTime, before + 1);
}

TEST_F(Boots, ATableRowNeedsNoNameToBeStopped) {
  // Stops asks for an object that can be switched. Make builds it from the template and leaves it
  // inactive until Switch(true).
  System copy{BootStep::MakeUI, false, {.Template = "Prefabs/NumberPlateManager"}, {.Stops = 1}};
  copy.Make();
  EXPECT_FALSE(copy.Object->IsActive());
  copy.Switch(true);
  EXPECT_TRUE(copy.Object->IsActive());
  // A function in place of the template yields no object to switch, so Make throws instead of
  // accepting the row.
  System neither{BootStep::MakeUI, false, {.Make = [] {}}, {.Stops = 1}};
  EXPECT_THROW(neither.Make(), std::logic_error);
}

// ---- The logos

TEST_F(Boots, LogosStandStillForHeavyWork) {
  Scenes::Open("Splash");
  mGame.Step(2);
  // Even places hold stretches with okToGoBig false, odd ones those with it true.
  std::vector<double> lengths{0};  // of the times without and with heavy work, in turn
  bool isAllowed = false;
  // Ends with the eighth stretch, or as soon as one reaches 3 seconds, so a flag that never
  // changes can't keep the loop going for ever.
  while (lengths.size() < 8 && lengths.back() < 3) {
    // A long frame doesn't cut a logo short.
    const bool isLong = lengths.size() == 2 && lengths.back() == 0;
    Frame::Run(isLong ? 0.3 : 1 / 60.0);
    // exchange stores the new flag and returns the old one. A difference opens a new entry before
    // the frame is added, so the frame of the change counts towards the new stretch.
    if (std::exchange(isAllowed, mBoot.okToGoBig) != isAllowed) lengths.push_back(0);
    lengths.back() += 1 / 60.0;
  }
  using testing::DoubleNear;
  // At 60 frames a second, 0.06 allows about three frames either way. That also covers the two
  // stepped before measuring began.
  constexpr double kFrames = 0.06;
  // The eighth stretch has only just begun when the loop ends, so its length is left open.
  EXPECT_THAT(lengths, testing::ElementsAre(DoubleNear(0.5, kFrames), DoubleNear(0.9, kFrames),
                                            DoubleNear(0.5, kFrames), DoubleNear(0.5, kFrames),
                                            DoubleNear(0.5, kFrames), DoubleNear(0.9, kFrames),
                                            DoubleNear(0.5, kFrames), testing::_));
  EXPECT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Frontend"; }));
}

// ---- The game's systems

TEST_F(Boots, SystemsStartOnceTheyMayAndTheirScreenIsThere) {
  ASSERT_TRUE(mBoot.Init(false));
  EXPECT_FALSE(VexaSystemOrder::CanGoIntoGame());
  // Kept as a number to compare with later, so the test needn't know how many systems there are.
  const int all = VexaSystemOrder::CountAsynchSystemsNotReady();
  mGame.Step(20);
  EXPECT_EQ(VexaSystemOrder::CountAsynchSystemsNotReady(), all) << "a logo is moving";
  mBoot.okToGoBig = true;
  ASSERT_TRUE(mGame.StepUntil([] { return VexaSystemOrder::CountAsynchSystemsNotReady() == 0; }));
  mGame.Step(20);
  EXPECT_FALSE(GameSystems::SystemsReady) << "another screen is shown";
  // Nothing has been started up yet, so the call must leave the count at 0.
  VexaSystemOrder::ShutDownGameSystems(KickbackReason::OnUserChanged);  // too early to count
  EXPECT_EQ(VexaSystemOrder::CountAsynchSystemsNotReady(), 0);

  // Static because the callback's lambda captures nothing and can reach only such a variable.
  static std::vector<KickbackReason> reasons;
  GameSystems::JustKicked.Add(
      Callback<KickbackReason>(&mBoot, [](KickbackReason reason) { reasons.push_back(reason); }));
  // The last condition: the systems were all ready before, but they start only once this screen is
  // shown.
  VexaScreenManager::Instance()->PushScreen(ScreenID::Splash);
  ASSERT_TRUE(mGame.StepUntil([] { return GameSystems::SystemsReady; }));
  EXPECT_TRUE(UserManager::Instance().IsEnabled());
  VexaSystemOrder::ShutDownGameSystems(KickbackReason::OnUserChanged);
  EXPECT_FALSE(UserManager::Instance().IsEnabled());
  EXPECT_TRUE(VexaSystemOrder::CanGoIntoGame());
  EXPECT_EQ(VexaSystemOrder::CountAsynchSystemsNotReady(), all - 1) << "drivers stay";
  VexaSystemOrder::StartUpGameSystems();
  ASSERT_TRUE(mGame.StepUntil([] { return GameSystems::SystemsReady; }));
  using enum KickbackReason;
  // Two starts and one shutdown since the callback was added leave exactly these two reasons, in
  // this order.
  EXPECT_THAT(reasons, testing::ElementsAre(StartingUpClient, OnUserChanged));
}

// ---- Scenes

TEST_F(Boots, ScenesChangeOneAtATime) {
  using Scene = SceneLoadManager::Scene;
  auto* scenes = (new SceneObject("SceneLoadManager"))->Add<SceneLoadManager>();
  // Without this the manager would go with the scene it was made in, and the pointer used below
  // would dangle after the first change.
  scenes->Owner()->KeepAcrossScenes();
  EXPECT_EQ(scenes->CurrentScene(), Scene::Frontend);
  // A request alone already turns CurrentScene to Loading, and until it is done a further
  // LoadScene changes nothing.
  scenes->RequestScene(Scene::Race);
  EXPECT_EQ(scenes->CurrentScene(), Scene::Loading);
  scenes->LoadScene(Scene::Frontend);  // dropped
  EXPECT_EQ(scenes->SceneToLoad(), Scene::Race);
  EXPECT_EQ(scenes->LastScene(), Scene::Frontend);

  // Only this sets the change going. The way leads through Intermission before Race is opened.
  scenes->LoadRequestedScene();
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Intermission"; }));
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Race"; }));
  // The scene being open isn't enough: the manager is told that loading is over before
  // CurrentScene is expected to name Race.
  scenes->CompleteLoadingScene(true);
  mGame.Step(5);
  EXPECT_EQ(scenes->CurrentScene(), Scene::Race);
  scenes->RequestScene(Scene::Frontend);
  EXPECT_EQ(scenes->LastScene(), Scene::Race);
}

// ---- Fonts

TEST(DynamicFonts, ReplaceLatinOnesWhereTheyLackTheCharacters) {
  auto* fonts = (new SceneObject("Fonts"))->Add<DynamicFontManager>();
  (new SceneObject("More"))->Add<DynamicFontManager>();
  // The second manager doesn't take the place of the first.
  EXPECT_EQ(DynamicFontManager::IfThere(), fonts);
  using Names = std::vector<std::string>;
  *static_cast<Names*>(fonts->Field("EFIGSFonts")) = {"Text", "Heading", "Label"};
  *static_cast<Names*>(fonts->Field("ChineseFonts")) = {"ChineseText", "ChineseHeading"};
  // The lists are matched by position: Heading is at 1 among the Latin fonts, and 1 in the Chinese
  // list is ChineseHeading.
  EXPECT_EQ(fonts->GetFontForLanguage("Heading", ISO6391::ZH), "ChineseHeading");
  EXPECT_EQ(fonts->GetFontForLanguage("Heading", ISO6391::IT), "");
  // Label is at 2, but the Chinese list ends at 1, so there is no replacement. Signs below isn't
  // in the Latin list at all.
  EXPECT_EQ(fonts->GetFontForLanguage("Label", ISO6391::ZH), "");
  EXPECT_EQ(fonts->GetFontForLanguage("Signs", ISO6391::ZH), "");
}

}  // namespace
