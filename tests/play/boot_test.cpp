// The running game from its start to the home screen.
#include <gmock/gmock.h>

#include <set>

#include "boot/vexa_initialisation.h"
#include "boot/vexa_system_order.h"
#include "career/race_event_query.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "engine/app/screen.h"
#include "engine/base/log.h"
#include "engine/kit/sprite.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "handover/game_systems.h"
#include "platform/ios_events.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_info.h"
#include "screens/scene_manager_frontend.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "texts/localisation_manager.h"
#include "ui/lists/static_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/car_info_ui.h"

// Each test gets a game of its own that starts from the beginning. Reaching a screen or a pop-up
// can fail, so the result is asserted wherever the next lines build on it.
class Boot : public testing::Test {
 protected:
  PlayedGame mGame;
};

TEST_F(Boot, LeadsFromTheLogosToTheHomeScreen) {
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Splash"; }));
  EXPECT_FALSE(VexaInitialisation::Instance().Complete);
  ASSERT_TRUE(mGame.Reach(ScreenID::Splash));
  EXPECT_EQ(Scenes::Current(), "Frontend");
  // Taken when the title screen appears, so the logos and the loading before it don't count
  // towards the 2.5 seconds.
  const double since = Time::Now();
  ASSERT_TRUE(mGame.Reach(ScreenID::Home));
  EXPECT_NEAR(Time::Now() - since, 2.5, 0.1) << "the title comes, stays and goes, however fast all is loaded";
  EXPECT_TRUE(GameSystems::SystemsReady);
  EXPECT_TRUE(PlayerProfileManager::Instance()->IsEnabled());
  PlayerProfile* player = PlayerProfile::Active();
  ASSERT_TRUE(player);
  EXPECT_EQ(player->GetCurrentCar()->CarDBKey, "FordMustangGT390");
  EXPECT_TRUE(player->PlayerOwnsCurrentCar());
  EXPECT_TRUE(FuelManager::Instance().FuelTankIsFull());
  EXPECT_THAT(QuestionBase::Unanswered(), testing::IsEmpty());
}

TEST_F(Boot, FindsATemplateForEveryScreen) {
  // Nobody has designed these: the results of a run without an opponent, and a choice of the data's branch.
  const std::set<std::string> without = {"Invalid", "RaceResults", "DebugChangeBranch"};
  for (const auto& [name, number] : EnumValues<ScreenKey>()) {
    // Works in both directions: a template that is missing for a living screen fails, and so does
    // one that turns up for a screen listed as gone.
    const bool isGone = name.ends_with("__XXX_DOES_NOT_EXIST_XXX") || without.contains(name);
    EXPECT_EQ(!Assets::Load<Template>("Screens/" + name + "Screen"), isGone) << name;
  }
}

TEST_F(Boot, BeginsAnewInTheLanguageThatTheDeviceHasNow) {
  // The event comes while the game is still starting, and the language changes only after it. No
  // pop-up may interrupt the start, but the event must not be forgotten either.
  iOSEvents::LocaleChangedEvent();
  setenv("LANGUAGE", "de_DE", 1);
  ASSERT_TRUE(mGame.Reach(ScreenID::Splash));
  EXPECT_FALSE(HasPopUp()) << "the game is starting";
  ASSERT_TRUE(mGame.ReachHome());
  ASSERT_TRUE(mGame.Reach(ScreenID::Home));
  EXPECT_TRUE(GameSystems::SystemsReady);
  // The reason shows that the game did begin anew because of the language, and the German text
  // that the new start read LANGUAGE again.
  EXPECT_EQ(VexaSystemOrder::reasonForShutdown, KickbackReason::OnLocaleChanged);
  EXPECT_EQ(LocalisationManager::Translate("TEXT_BUTTON_NO_THANKS"), "NEIN, DANKE");
}

TEST_F(Boot, ARaceLeadsBackToTheScreenThatWasAskedFor) {
  ASSERT_TRUE(mGame.ReachHome());
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  screens.PushScreen(ScreenID::Legal);
  mGame.Step();
  VexaScreenManager::ScreenToPushWhenInFrontend = ScreenID::Achievements;
  SceneManagerFrontend::ButtonStart();
  // The stack shows Dummy at once, before the race's scene has been loaded.
  EXPECT_EQ(screens.CurrentScreen(), ScreenID::Dummy);
  ASSERT_TRUE(mGame.StepUntil([] { return Scenes::Current() == "Race"; }));
  SceneLoadManager::Instance().CompleteLoadingScene(false);

  // That was the last daily battle of the day, and the player hears what tomorrow's bring.
  RaceEventData battle;
  battle.Kind = eRaceEventKind::DailyBattle;
  battle.RaceReward.CashPrize = 1000;
  // The event is handed over by its address, so battle has to live until the game has stopped
  // stepping.
  RaceEventInfo::Instance().CurrentEvent = &battle;
  for (int i = 0; i < 3; ++i) PlayerProfile::Active()->DoDailyBattle();
  SceneLoadManager::Instance().LoadScene(SceneLoadManager::Scene::Frontend);
  ASSERT_TRUE(mGame.Reach(ScreenID::Achievements));
  // Going back from the requested screen leads to the workshop, and not to Legal, which was open
  // before the race.
  EXPECT_TRUE(screens.IsNominalPreviousScreen(ScreenID::Workshop));
  ASSERT_TRUE(mGame.ReachPopUp());
  ASSERT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::DailyBattle));
  const float more = RaceEventQuery::GetDailyBattleRewardMultiplier(true);
  // The prize is rounded before it is tripled, and the order can change the sum: a multiplier of
  // 1.0004 gives 1000 and so 3000, while tripling first would give 3001.
  EXPECT_THAT(PopUpBody(),
              testing::HasSubstr(CurrencyUtils::GetCostStringBrief(3 * RoundToInt(more * 1000), 0)));
}

TEST_F(Boot, TheKeysAloneLeadPastTheNoticesAndIntoTheGame) {
  ASSERT_TRUE(mGame.Reach(ScreenID::Home));
  ASSERT_TRUE(mGame.ReachPopUp());
  mGame.Press("Return");
  // The notice was closed by Enter and no other may follow, or the keys below would go to it
  // instead of the home screen.
  ASSERT_FALSE(mGame.ReachPopUp());
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home) << "Enter acts once";
  mGame.Press("Escape");
  EXPECT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::QuitApp));
  // Closes the question again, so that the next keys reach the row of tiles.
  mGame.Press("Escape");

  const Ref row = World::FindFirst<StaticList>();
  std::vector<ListItem*> pressed;
  // Takes away what the tiles normally do, so that pressing one is only written down and the home
  // screen stays.
  row->OnItemPressedEvent.Clear();
  row->OnItemPressedEvent.Add(row.Get(), [&](ListItem* tile) { pressed.push_back(tile); });
  for (const char* key : {"Return", "RightArrow", "LeftArrow", "KeypadEnter"}) mGame.Press(key);
  // Enter first presses item 4, where the choice stands. The right arrow must leave it there and
  // the left one move it to 3; if the right arrow went on or round to the other end, the second
  // press would not hit item 3.
  EXPECT_THAT(pressed, testing::ElementsAre(row->GetItem(4), row->GetItem(3)));
}

TEST_F(Boot, ShowsTheTitleHomeAndItsPages) {
  ASSERT_TRUE(mGame.Reach(ScreenID::Splash));
  // The title lasts about 2.5 seconds, so the picture is taken while it is still on the screen.
  mGame.Wait(1.5f);
  mGame.Picture("Splash");
  // The car's information belongs to later screens, and no part of it may show through the title.
  for (const Sprite* piece : CarInfoUI::Instance()->Owner()->GetAllBelow<Sprite>())
    EXPECT_FALSE(piece->IsShown()) << piece->Owner()->Name();
  ASSERT_TRUE(mGame.ReachHome());
  mGame.Picture("Home");
  // Remembered before the window is narrowed, so that the pages further down are pictured in the
  // former size.
  const std::string size = Format("resize {0}x{1}", Screen::WindowWidth(), Screen::WindowHeight());
  mGame.Play("resize 960x1080");  // half of a wide screen: there are bars above and below
  mGame.Wait(0.5f);
  mGame.Picture("Home-narrow");
  mGame.Play(size);
  for (const ScreenKey page : {ScreenID::Credits, ScreenID::Legal}) {
    VexaScreenManager::Instance()->PushScreen(page);
    ASSERT_TRUE(mGame.Reach(page));
    mGame.Wait(7);
    mGame.Picture(EnumName(page));
    mGame.Press("Escape");
    ASSERT_TRUE(mGame.Reach(ScreenID::Home, 10));
  }
}

TEST_F(Boot, EveryLookOfAPopUpIsAnsweredWithEnter) {
  ASSERT_TRUE(mGame.ReachHome());
  const Asset<Texture> agent = PopUpManager::GetAdvisorTexture(PopUpManager::graphics_agentTemplate);
  int answers = 0;
  // Counts and also takes the pop-up away, which makes room for the next look. It refers to
  // answers in this function, so it must not be used after the test.
  const PopUpButtonAction answer(nullptr, [&] { ++answers, PopUpManager::Instance()->KillPopUp(); });
  // Each entry changes a copy of the same question, so the looks don't influence one another.
  const std::pair<const char*, std::function<void(PopUp&)>> looks[] = {
      {"small", [](PopUp&) {}},
      {"big", [](PopUp& popUp) { popUp.IsBig = true; }},
      {"wide", [](PopUp& popUp) { popUp.IsWide = true; }},
      {"social", [&](PopUp& popUp) { popUp.IsSocial = true, popUp.SocialAction = answer; }},
      {"legal", [](PopUp& popUp) { popUp.IsLegal = true; }},
      {"legal-migration",
       [&](PopUp& popUp) {
         popUp.IsLegalMigration = popUp.hasCloseButton = true;
         // Without these two texts there is no ordinary button, so the close button gets the
         // answer as well.
         popUp.ConfirmText = popUp.CancelText = "";
         popUp.CloseAction = answer;
       }},
      {"image", [&](PopUp& popUp) { popUp.Graphic = agent; }},
      {"special-offer", [&](PopUp& popUp) { popUp.Graphic = agent, popUp.ID = PopUpID::SpecialOffer; }},
      {"crew-leader",
       [](PopUp& popUp) {
         popUp.Graphic =
             PopUpManager::GetAdvisorTexture(PopUpManager::graphics_crewLeaderTier(popUp.BossTier = 1));
         popUp.IsCrewLeader = true;
       }},
      {"multiple-choice",
       [&](PopUp& popUp) {
         popUp.Graphic = agent;
         popUp.ConfirmText = popUp.CancelText = "";
         // Only the first choice has an action; the second is there so that there is something to
         // choose between.
         popUp.Buttons = {{.Label = "Yes", .Type = VexaButtonType::Green, .Action = answer},
                          {.Label = "No", .Type = VexaButtonType::Black}};
       }},
  };
  for (const auto& [name, dress] : looks) {
    PopUp popUp = PopUp::Named("Home/QuitApp");
    popUp.ConfirmAction = answer;
    dress(popUp);
    ASSERT_TRUE(PopUpManager::Instance()->TryShowPopUp(popUp)) << name;
    ASSERT_TRUE(mGame.ReachPopUp());
    mGame.Picture(Format("PopUp-{0}", name));
    mGame.Press("Return");
    // Sets the count back to 0 for the next look. It must be exactly 1: 0 means that Enter found
    // no button, and 2 that it acted twice.
    EXPECT_EQ(std::exchange(answers, 0), 1) << name;
  }
  PopUp waiting;
  waiting.IsWaitSpinner = true;
  ASSERT_TRUE(PopUpManager::Instance()->TryShowPopUp(waiting));
  mGame.Wait(0.5f);
  // A pop-up that only waits has no action, so Enter must neither close it nor fall through to the
  // screen below.
  mGame.Press("Return");
  mGame.Picture("PopUp-waiting");
  EXPECT_TRUE(HasPopUp()) << "this one has nothing to answer with";
}

// Whoever hears of it may find the game's data, the texts or the screens not there yet.
TEST(StoredPlayer, MayPutTheWindowAwayInAnyFrameOfTheStart) {
  Computer computer;
  // The career has to be stored before the game is built on this computer, as the game is to find
  // it while it starts.
  computer.StoreCareerUpTo(eCarTier::TIER_2);
  PlayedGame game(computer);
  // The condition does the work here: each time it is asked, the game is paused, left for 24 *
  // 3600 seconds, which is a day, and resumed. Being away thus falls between all the steps of the
  // start, until the home screen is there.
  const auto fidgetUntilHome = [&] {
    return game.StepUntil(
        [&] {
          Frame::SetPaused(true);
          game.LeaveFor(24 * 3600);
          Frame::SetPaused(false);
          return PlayedGame::CurrentScreen() == ScreenID::Home;
        },
        1500);
  };
  ASSERT_TRUE(fidgetUntilHome());
  // So many days away may have brought notices, which are cleared before the second start.
  game.CloseNotices();
  // The second round starts from a running game and not from nothing, so parts of the old game are
  // being taken down while the window comes and goes.
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnLocaleChanged);
  ASSERT_TRUE(fidgetUntilHome());
  // The stored career must have survived both starts, and not have been replaced by a new
  // player's.
  EXPECT_EQ(Player().GetCurrentCar()->CarInfo()->BaseCarTier, eCarTier::TIER_2);
}

TEST(StoredPlayer, FindsHisGameAgainAfterTheWindowWasClosed) {
  Computer computer;
  computer.StoreCareerUpTo(eCarTier::TIER_2);
  // This game is another one than the game below, and only the computer connects the two.
  computer.Run([](PlayedGame& game) {
    // A failure here leaves the lambda alone, and the test goes on with the second game.
    ASSERT_TRUE(game.Reach(ScreenID::Home));
    // Nothing here saves the profile explicitly, so the gold can only be found again if the game
    // stores it by itself.
    PlayerProfile::Active()->AddGold(100000);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  EXPECT_EQ(PlayerProfile::Active()->GetCurrentCar()->CarInfo()->BaseCarTier, eCarTier::TIER_2);
  // At least, not exactly, since the player may have had gold before.
  EXPECT_GE(PlayerProfile::Active()->GetCurrentGold(), 100000);
}
