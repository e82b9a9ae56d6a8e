/*
 * Drives races to their end and checks what the rewards screen shows against what the profile
 * holds: cash, stamps, advice, sharing and restarts. In the fixture, Drive starts the event, notes
 * the cash beforehand and lands on the result; the tests then skip the show or press tiles through
 * PlayedResults. ShowAnother puts a changed copy of the last result on the same screen, which
 * saves driving another race. Cases that need a stored career or a second start of the game build
 * their own Computer and game instead.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "career/race_event_query.h"
#include "cars/physics/car_physics.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "engine/base/file.h"
#include "engine/draw/camera.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "online/multiplayer_utils.h"
#include "online/streak_manager.h"
#include "platform/desktop_pictures.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "profile/xp_database.h"
#include "race/boss_events.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/cameras/race_camera_finish_line.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/results/blocks/race_rewards_win_lose.h"
#include "screens/results/race_summary.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "texts/number_format.h"
#include "ui/lists/basic_menu_list_item.h"
#include "ui/lists/buckle.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

namespace {

using Tile = PlayedResults::Tile;

int ShownCash() {
  return CommonUI::Instance()->GetCashStats()->DisplayedCash();
}
// Worked out anew from the current event and the player's last result, so both must be set, and it
// follows when a test swaps either.
RaceReward Due() {
  return RaceReward::Of(*RaceEventInfo::Instance().CurrentEvent, *RaceResultsTracker::You());
}

class Rewards : public testing::Test {
 protected:
  // event is declared after race, so race exists by the time it is asked for its first ladder
  // race.
  Rewards() : event(race.FirstLadderRace()) { race.TakeCarLike(event); }

  void Drive(Driving how) {
    race.How = how;
    race.Start(event);
    // Read after the start and before the result, so it holds the cash without this race's reward.
    // The last check makes sure that the drive ended as it was meant to.
    cashBefore = Player().GetCurrentCash();
    ASSERT_TRUE(race.DriveToResult());
    ASSERT_EQ(RaceResultsTracker::You()->IsWinner, how == Driving::Well);
  }
  // The same screen again, as if another race had ended so.
  void ShowAnother(const std::function<void(RaceResultsData&)>& change = {}) {
    // The change is made on a copy, which then becomes the player's result, so changes pile up
    // from one call to the next. The refresh brings it to the screen.
    auto result = std::make_shared<RaceResultsData>(*RaceResultsTracker::You());
    if (change) change(*result);
    RaceResultsTracker::SetYou(result);
    VexaScreenManager::Instance()->RefreshTopScreen();
    game.Step(2);
    ASSERT_TRUE(results.Skip());
  }

  // What he is advised before each restart of a race that he loses again and again.
  std::vector<std::string> AdviceBeforeRestarts() {
    std::vector<std::string> advice;
    // The tank is filled each time so that a lack of fuel doesn't stop the restart. A pop-up is
    // cancelled, and the race has to start all the same; race.How is left from Drive, so it is
    // lost again. An empty entry means that no advice came.
    for (int restarts = 0; restarts < 5 && results.Skip(); ++restarts) {
      FuelManager::Instance().FillTank(FuelAnimationLockAction::DONTCARE);
      results.PressTile(Tile::Restart);
      advice.push_back(PopUpBody());
      if (!PopUpBody().empty()) {
        game.Picture("RaceRewards-advice");
        game.Cancel();
      }
      EXPECT_TRUE(game.StepUntil([] { return PlayedRace::State() == RaceStateEnum::enter; }));
      EXPECT_TRUE(race.DriveToResult());
    }
    return advice;
  }

  PlayedGame game;
  PlayedRace race{game};
  PlayedResults results{game};
  const RaceEventData& event;
  int cashBefore = 0;
};

TEST_F(Rewards, OfAWinArePaidAtOnceAndCountedAfterTheShow) {
  Drive(Driving::Well);
  // Eight looks over 1.92 seconds: the profile already has the reward while the display still
  // stands at the old sum.
  for (int i = 1; i <= 8; ++i) {
    game.Wait(0.24f);
    game.Picture(Format("RaceRewards-show{0}", i));
    EXPECT_EQ(Player().GetCurrentCash(), cashBefore + Due().TotalCash());
    EXPECT_EQ(ShownCash(), cashBefore);
  }
  ASSERT_TRUE(game.StepUntil([] { return RaceRewardScreen::Instance()->IsFinished(); }, 30));
  ASSERT_TRUE(results.Skip());
  game.Wait(1);
  game.Picture("RaceRewards-won");
  EXPECT_EQ(ShownCash(), cashBefore + Due().TotalCash());
  EXPECT_EQ(TextOf("TotalAddedText"), CurrencyUtils::GetCashString(Due().TotalCash(), false));
  EXPECT_EQ(TextOf("WinnerName"), "YOU");
  for (const char* car : {"WinnerCar", "LoserCar"})
    EXPECT_TRUE(LiveScreen().FindBelow(car)->Child("Picture")->Get<Sprite>()->Picture) << car;
  ASSERT_TRUE(IsShown("WinnerStamp"));
  const Ref stamp = LiveScreen().FindBelow("WinnerStamp")->GetBelow<Sprite>();
  EXPECT_LT(stamp->WorldBounds().Max.x,
            LiveScreen().FindBelow("WinnerTime")->Get<TextSprite>()->WorldBounds().Min.x);
  EXPECT_FALSE(PlayedResults::IsOffered(Tile::Restart));
  EXPECT_THAT(Player().EventsCompleted, testing::Contains(event.EventID));

  ASSERT_TRUE(results.LeaveForFrontend());
  EXPECT_EQ(Player().GetCurrentCash(), cashBefore + Due().TotalCash());
}

TEST_F(Rewards, AreSkippedByTheFirstEnterAndLeftByTheSecond) {
  Drive(Driving::Badly);
  // From the first picture on, the frame stands around what Enter will press.
  EXPECT_EQ(LiveScreen().FindBelow("CrosshairContainer")->GetBelow<Buckle>()->Owner()->Position().x,
            RaceRewardScreen::Instance()->Tile(Tile::Next)->Owner()->Position().x);
  // Enough for the show to have begun but not to end, so the first Enter has something to skip.
  // The race must still be in its end state after it.
  game.Wait(0.1f);
  game.Press("Return");
  EXPECT_TRUE(RaceRewardScreen::Instance()->IsFinished());
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::end);
  EXPECT_EQ(TextOf("TotalAddedText"), CurrencyUtils::GetCashString(Due().TotalCash(), false));
  EXPECT_EQ(TextOf("LoserName"), "YOU");
  EXPECT_EQ(TextOf(*LiveScreen().FindBelow("Start"), "Name"), "Slow start");
  game.Wait(1);
  game.Picture("RaceRewards-lost");
  ShowAnother([](RaceResultsData& result) { result.Launch = GearChangeRating::GoodLaunch; });
  const Ref start = LiveScreen().FindBelow("Start");
  EXPECT_EQ(TextOf(*start, "Name"), "Good start");
  EXPECT_EQ(TextOf(*start, "Prize"), "") << "only a perfect one is paid, but it wasn't worth nothing";
  game.Wait(1);
  game.Picture("RaceRewards-good-start");
  game.Press("Return");
  EXPECT_TRUE(race.ReachFrontend());
}

TEST_F(Rewards, AreCreditedOnceWhateverComesOverThem) {
  Player().MechanicTuningRacesRemaining = 3;
  Player().Seen().HasHadMechanicSlowMotionIntroduction = true;
  const int races = Player().RacesEntered, level = Player().GetPlayerLevel();
  Drive(Driving::Well);
  const Ref screens = VexaScreenManager::Instance();
  // The other screen covers this one before its first frame and comes off again, and then this one
  // is refreshed. None of that may pay again, count the race again or use up another tuned race.
  screens->PushScreen(ScreenID::GetMoreFuel);  // before the screen's first frame
  game.Wait(2);
  EXPECT_EQ(ShownCash(), cashBefore + Due().TotalCash());
  screens->PopToScreen(ScreenID::RaceRewards);
  game.Step(2);
  EXPECT_TRUE(RaceRewardScreen::Instance()->IsFinished());
  screens->RefreshTopScreen();
  game.Step(2);
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().XPTotalAtEndOfLevel(level));
  ASSERT_TRUE(game.Reach(ScreenID::LevelUp));
  game.Wait(3);
  game.Picture("LevelUp-after-race");
  game.Press("Return");
  ASSERT_TRUE(results.Skip());
  EXPECT_GT(Player().GetPlayerLevel(), level);
  game.Wait(1);
  game.Picture("RaceRewards-tuned");

  EXPECT_EQ(Player().GetCurrentCash(), cashBefore + Due().TotalCash());
  EXPECT_EQ(Player().RacesEntered, races + 1);
  EXPECT_EQ(Player().MechanicTuningRacesRemaining, 2);
  EXPECT_EQ(TextOf("MechanicText"), "Tuned for 2 more races");
  EXPECT_TRUE(IsShown("WinnerStamp")) << "it was a new best, although it is the stored one by now";

  results.PressTile(Tile::Tune);
  EXPECT_TRUE(game.Reach(ScreenID::Mechanic));
}

TEST(RewardsOnDisk, AreKeptWhenTheWindowClosesInTheShow) {
  // Closes the game before the screen is stepped at all, and again half a second into the show.
  for (const int frames : {0, 30}) {
    Computer computer;
    computer.Run([=](PlayedGame& game) {
      PlayedRace race(game);
      race.TakeCarLike(race.FirstLadderRace());
      race.Start(race.FirstLadderRace());
      const int before = Player().GetCurrentCash();
      ASSERT_TRUE(race.DriveToResult());
      game.Step(frames);
      // The sum due goes through a file, since the second run is a new game on the same Computer
      // and has no variables in common with the first.
      WriteFile(DataFolder() + "/due", std::to_string(before + Due().TotalCash()));
    });
    computer.Run([](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      EXPECT_EQ(std::to_string(Player().GetCurrentCash()), ReadFile(DataFolder() + "/due"));
      EXPECT_EQ(Player().RacesWon, 1);
    });
  }
}

TEST(RewardsOfACareer, ShowWhatIsPaidForABossAndForADailyBattle) {
  Computer computer;
  computer.StoreCareerUpTo(eCarTier::TIER_3);
  PlayedGame game(computer);
  PlayedRace race(game);
  race.FirstLadderRace();
  const auto& tier = RaceEventDatabase::Instance().EventData()->Tier2;
  const RaceEventData& boss = tier.CrewBattleEvents.RaceEventGroups.back().RaceEvents.back();
  for (const RaceEventData* event : {&boss, &tier.DailyBattleEvents.FirstGroup()->RaceEvents.front()}) {
    race.Start(*event);
    // Each race is judged by what the profile gained: the total on the screen must equal the cash
    // after it less the cash before.
    const int cash = Player().GetCurrentCash();
    ASSERT_TRUE(race.DriveToResult());
    ASSERT_TRUE(PlayedResults(game).Skip());
    game.Picture(event == &boss ? "RaceRewards-boss" : "RaceRewards-daily");
    EXPECT_EQ(TextOf("TotalAddedText"),
              CurrencyUtils::GetCashString(Player().GetCurrentCash() - cash, false));
    // The leader's name has to be on one of the two sides, whoever won, and is compared in
    // capitals. A daily battle offers no restart and no stamp.
    if (event == &boss)
      EXPECT_THAT((std::vector{TextOf("WinnerName"), TextOf("LoserName")}),
                  testing::Contains(ToUpper(CrewChatter::GetLeaderName(2))));
    else
      EXPECT_FALSE(PlayedResults::IsOffered(Tile::Restart) || IsShown("WinnerStamp"));
    ASSERT_TRUE(PlayedResults(game).LeaveForFrontend());
    game.CloseNotices();
  }
}

// Their pins come later, when he has bought it.
TEST(RewardsOfACareer, OpenTheCupOfTheCarThatHeBuysNext) {
  Computer computer;
  constexpr int kBossRace = BossEvents::FinalBossEvents[1];
  // The career goes on until the predicate holds, here until the next crew battle in Tier2 is the
  // boss race. There may be no next one, hence the null check.
  computer.StoreCareerUntil([](PlayerProfile&) {
    const auto* next =
        RaceEventQuery::GetCrewBattleEvent(RaceEventDatabase::Instance().EventData()->Tier2, false);
    return next && next->EventID == kBossRace;
  });
  PlayedGame game(computer);
  PlayedRace race(game);
  race.FirstLadderRace();
  const RaceEventData& boss = *RaceEventDatabase::Instance().GetEventByEventIndex(kBossRace);
  race.TakeCarLike(boss);
  race.Start(boss);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(RaceEventQuery::IsTierUnlocked(eCarTier::TIER_3));

  const BaseCarTierEvents& tier = RaceEventDatabase::Instance().EventData()->Tier3;
  const RaceEventData& cup = tier.CarSpecificEvents.FirstGroup()->RaceEvents.front();
  // Only now does he own the car that the cup asks for. The addresses are compared, so it must be
  // the database's own event and not just one like it.
  Player().GiveCar(cup.AICar, 0, 0, false, false);
  EXPECT_EQ(RaceEventQuery::GetCarSpecificEvent(tier, false), &cup);
}

TEST_F(Rewards, WriteTimesAndSpeedsAsHisLanguageDoes) {
  // Set before the screen is pushed, so that its texts are written in German. Without a race the
  // screen shows a sample time, 11.772 seconds, here with a comma.
  NumberFormat::SetLanguage(ISO6391::DE);
  VexaScreenManager::Instance()->PushScreen(ScreenID::RaceRewards);
  ASSERT_TRUE(results.Skip());
  EXPECT_EQ(TextOf("WinnerTime"), "11,772 s");
  for (const TextSprite* text : LiveScreen().GetAllBelow<TextSprite>())
    EXPECT_THAT(text->Text, testing::Not(testing::ContainsRegex("[.][0-9]+ [a-zA-Z]")));
}

TEST_F(Rewards, ShowNoSpeedThatWasReachedBehindTheLine) {
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  game.Wait(1);
  // The timers are changed while the race still runs, since the results follow at its end. Both
  // columns then have to show a dash for 100.
  constexpr float kLongAfter = 100;
  for (const Ref<RaceCompetitor>& car :
       {CompetitorManager::Instance()->LocalCompetitor(), CompetitorManager::Instance()->OtherCompetitor()})
    car->CarPhysics->SpeedMileStoneTimer.SetExtrapolatedFinish(kLongAfter, 101);
  ASSERT_TRUE(race.DriveToResult() && results.Skip());
  for (const char* column : {"PlayerColumn", "RivalColumn"})
    EXPECT_EQ(TextOf(*LiveScreen().FindBelow(column), "To100"), "-") << column;
  game.Picture("RaceRewards-slow");
}

TEST_F(Rewards, AreNotPaidWithoutARace) {
  const int cash = Player().GetCurrentCash(), deals = Player().RacesDoneForPostSuperNitrousDeal;
  VexaScreenManager::Instance()->PushScreen(ScreenID::RaceRewards);
  ASSERT_TRUE(results.Skip());
  game.Picture("RaceRewards-sample");
  EXPECT_EQ(TextOf("WinnerTime"), "11.772 s");
  results.PressTile(Tile::Next);
  ASSERT_TRUE(game.Reach(ScreenID::Home));

  // One that was built for a race, and never shown
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  RaceController::Instance()->BackToFrontend();
  ASSERT_TRUE(race.ReachFrontend());
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  EXPECT_EQ(Player().RacesDoneForPostSuperNitrousDeal, deals);
}

TEST_F(Rewards, ShowOneCarWhenTheOtherHasNoTime) {
  Drive(Driving::Well);
  game.Step();  // his time is the best so far
  // Each round adds a second to the result of the round before, so the player is 1 and then 2
  // seconds slower than his best and gets no stamp.
  for (const auto& them : {std::make_shared<RaceResultsData>(), RaceResultsTracker::Result()}) {
    RaceResultsTracker::Them = them;
    ShowAnother([](RaceResultsData& result) { result.RaceTime += 1; });
    EXPECT_EQ(TextOf("LoserTime"), "-");
    EXPECT_FALSE(IsShown("RivalColumn"));
    EXPECT_FALSE(IsShown("WinnerStamp"));
  }
  game.Picture("RaceRewards-alone");
  EXPECT_FLOAT_EQ(RaceRewards_WinLose::BarFraction(0.875f), 0.86f);
}

// A round time is offered once, whoever has won.
TEST(RewardsToShare, AreKeptAsAPictureWithWordsToPaste) {
  PlayedGame game(AppOptions{.Headless = true, .OnlyScreenshots = true});
  PlayedRace race(game);
  PlayedResults results(game);
  const RaceEventData& event = race.FirstLadderRace();
  race.TakeCarLike(event);
  race.Start(event);
  ASSERT_TRUE(race.DriveToResult());
  // Four results in a row. 12.5 passes no round time. 11.9 is the first under 12 and is offered
  // although the race was lost; 11.8 is under 12 again and is not. 8.9 is the first under 9. Where
  // there is no offer, the words depend on who won.
  const struct {
    float Seconds;
    bool Wins, IsOffered;
    const char* Words;
  } races[] = {{12.5f, true, false, "First across the line in Vexa."},
               {11.9f, false, true, "The quarter mile in under 12 seconds in Vexa. Beat that."},
               {11.8f, false, false, "A quarter mile, you and me. Come and race in Vexa."},
               {8.9f, true, true, "The quarter mile in under 9 seconds in Vexa. Beat that."}};
  for (const auto& [seconds, wins, isOffered, words] : races) {
    auto result = std::make_shared<RaceResultsData>(*RaceResultsTracker::You());
    result->RaceTime = seconds;
    result->IsWinner = wins;
    RaceResultsTracker::SetYou(result);
    VexaScreenManager::Instance()->RefreshTopScreen();
    game.Step(2);
    ASSERT_TRUE(results.Skip());
    game.Wait(1);
    game.Picture(Format("RaceRewards-share-{0}", seconds));
    // The two must differ: a message stands there exactly when sharing is offered.
    EXPECT_NE(BubbleManager::Instance()->Messages().empty(), isOffered) << seconds;
    results.PressTile(Tile::Share);
    ASSERT_TRUE(game.ReachPopUp());
    game.Picture("RaceRewards-shared");
    game.Confirm();
    // SDL hands over a copy that has to be freed with SDL_free; the unique_ptr does so on every
    // way out.
    const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), &SDL_free);
    EXPECT_STREQ(copied.get(), words);
  }
  EXPECT_EQ(ListFiles(DesktopPictures::Folder()).size(), std::size(races));
  EXPECT_TRUE(results.LeaveForFrontend()) << "what wasn't in the picture is back";
}

TEST_F(Rewards, LeadToARestartForFuelThatIsPaidOnce) {
  Drive(Driving::Badly);
  ASSERT_TRUE(results.Skip());
  const int fuel = Player().GetFuel(), cost = CurrencyDatabase::FuelCostForEvent(&event);
  results.PressTile(Tile::Restart);
  // The presses after the first come while the restart is on its way, and must not start another
  // or take fuel again.
  for (const Tile tile : {Tile::Restart, Tile::Analysis}) results.PressTile(tile);
  game.Tap("FuelButton");
  ASSERT_TRUE(game.StepUntil([] { return PlayedRace::State() == RaceStateEnum::enter; }, 10));
  game.Step();
  EXPECT_EQ(Player().GetFuel(), fuel - cost);
  EXPECT_FALSE(Camera::Main()->Layers.empty());

  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(results.Skip());
  // Both races were lost with the same reward, so the total is twice what the second one is due.
  EXPECT_EQ(Player().GetCurrentCash(), cashBefore + 2 * Due().TotalCash());
  Player().SpendFuel(Player().GetFuel());
  results.PressTile(Tile::Restart);
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  EXPECT_TRUE(game.Reach(ScreenID::GetMoreFuel));
}

TEST_F(Rewards, BringAdviceAfterLossesInARow) {
  Drive(Driving::Badly);
  Player().AddCash(1000);
  // Drive lost once already, so the first entry follows one loss and the third follows three. A
  // win then sets the count of losses back to 0.
  EXPECT_THAT(AdviceBeforeRestarts(),
              testing::ElementsAre("", "", "TEXT_POPUPS_ADVICE_GARAGE", "TEXT_LOSENAG_THREEINROW_BODY",
                                   "TEXT_POPUPS_ADVICE_UPGRADE"));
  ShowAnother([](RaceResultsData& result) { result.IsWinner = true; });
  EXPECT_EQ(Player().ContiguousProgressionLosses, 0);
}

TEST_F(Rewards, BringNoAdviceToBuyWhatTheRaceDoesNotAllow) {
  Drive(Driving::Badly);
  Player().AddCash(1000);
  // A static copy, because CurrentEvent keeps a pointer to it. The losses and the cash are as in
  // the test before, but a race without upgrades must bring no advice.
  static RaceEventData stock = event;
  stock.Kind = eRaceEventKind::Restriction;
  stock.Restrictions = {{.RestrictionType = eRaceEventRestrictionType::CAR_NO_UPGRADES_ALLOWED}};
  RaceEventInfo::Instance().CurrentEvent = &stock;
  EXPECT_THAT(AdviceBeforeRestarts(), testing::Each(""));
}

TEST_F(Rewards, IntroduceTheMechanicOnceAndAdviseTwiceOnAPlainCar) {
  Drive(Driving::Badly);
  ASSERT_TRUE(results.Skip());
  Player().RacesWon = 14;
  Player().EventsCompleted.push_back(534);
  RaceCameraFinishLine::closeRace = true;
  // Presses Next, reads the pop-up that comes in place of leaving, and removes it, so the next
  // call starts from the same screen.
  const auto advice = [&] {
    results.PressTile(Tile::Next);
    const std::string body = PopUpBody();
    PopUpManager::Instance()->KillPopUp();
    game.Wait(0.5f);
    return body;
  };
  for (const char* expected :
       {"TEXT_POPUPS_TUNING_BODY", "TEXT_POPUPS_NAG_CUSTOMISECAR_BODY", "TEXT_MECHANIC_POST_RACE_INTRO_BODY"})
    EXPECT_EQ(advice(), expected);
  Player().GetCurrentCar()->UpgradeStatus[0].levelOwned = 3;
  EXPECT_EQ(advice(), "TEXT_POPUPS_NAG_CUSTOMISECAR_BODY");

  // The car of a daily battle isn't his, and she has nothing to do with it.
  Player().Seen().HaveShownFirstMechanicPopUp = Player().Seen().HasHadMechanicSlowMotionIntroduction = false;
  static RaceEventData daily = event;
  daily.Kind = eRaceEventKind::DailyBattle;
  RaceEventInfo::Instance().CurrentEvent = &daily;
  // With a daily battle as the current event, the same tile leaves for the frontend, though both
  // flags of the mechanic's introduction were cleared.
  results.PressTile(Tile::Next);
  EXPECT_TRUE(race.ReachFrontend());
}

TEST_F(Rewards, CountAnOnlineWinOnceHoweverOftenNextIsPressed) {
  MultiplayerUtils::ForceNoSeasonsChange = true;  // no server has told of a season
  Drive(Driving::Well);
  // The race is driven as a ladder race and only then passed off as an online one, so the screen
  // has to be shown anew with the event in place.
  static RaceEventData online = event;
  online.Kind = eRaceEventKind::OnlineQuickRace;
  RaceEventInfo::Instance().CurrentEvent = &online;
  MultiplayerUtils::DisableMultiplayer = true;  // no season has ended
  ShowAnother();
  // The tile and then Enter ask for Next twice; the streak must still be 1.
  results.PressTile(Tile::Next);
  game.Press("Return");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::League);
  EXPECT_EQ(StreakManager::CurrentStreak(), 1);
}

}  // namespace
