/*
 * Covers the path from a race, a purchase or a payment to the achievements and scores that a game
 * service receives. AchievementChecks looks at the player and at the race held in RaceEventInfo
 * and RaceResultsTracker; the selector notes the result in the player's records and passes it on
 * to a scripted Play Games service, while one test drives the Game Center controller through a
 * binding of its own. Signed out, a report stays in the records and goes out at the sign-in. Tests
 * read the records through StatusOf() and Earned(), which locks them again as it reads, or compare
 * the calls that the service noted.
 */
#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "data/game_center_category_ids.h"
#include "economy/arrival_manager.h"
#include "metrics/metrics_calculate.h"
#include "platform/android_platform.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "screens/home/home_screen.h"
#include "screens/results/race_booking.h"
#include "screens/results/race_summary.h"
#include "social/achievement_checks.h"
#include "social/achievements_controller.h"
#include "social/google_play_games_controller.h"
#include "social/kettleby_game_center_controller.h"
#include "social/social_game_platform_selector.h"
#include "support/played_game.h"
#include "support/servers/scripted_play_games.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/lists/list_item.h"
#include "ui/lists/static_list.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using enum Achievements::Entries;
using Board = Leaderboards::Entries;
using Selector = SocialGamePlatformSelector;
using GameCenter = Kettleby_GameCenterController;
using Names = std::vector<std::string>;
using testing::ElementsAre;
using testing::IsEmpty;

int& StatusOf(Achievement achievement) {
  // The pointer isn't checked, so the profile needs a record for the achievement; a shortened list
  // has to be mended first.
  return Selector::RecordOf(achievement)->status;
}

// Since the last call.
Names Earned() {
  Names names;
  // Takes each status and locks it again in one step. Requested counts as much as unlocked, and
  // the names come in the order of All(), not in the order in which they were earned.
  for (const Achievement& each : Achievements::All())
    if (std::exchange(StatusOf(each), AchievementData::locked) != AchievementData::locked)
      names.push_back(each.EntryName());
  return names;
}

class GamePlatform : public testing::Test {
 protected:
  GamePlatform() { EXPECT_TRUE(game.ReachHome()); }  // signed out, as nobody answers

  bool ShowsBanner() {
    // Asked first and then waited out, so that the next question isn't answered by this banner.
    const bool shows = AchievementsController::Instance().IsDisplaying();
    game.StepUntil([] { return !AchievementsController::Instance().IsDisplaying(); }, 2000);
    return shows;
  }
  void EndRace(const RaceEventData& event, RaceResultsData you, float rivalsTime, bool hasFlipPaint = false) {
    // The checks read the race from these globals, so they are filled first. CurrentEvent is
    // cleared at the end, as the event is often a local of the test and the pointer would outlive
    // it.
    RaceEventInfo::Instance().CurrentEvent = &event;
    RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>(you));
    RaceResultsTracker::Them = std::make_shared<RaceResultsData>(RaceResultsData{.RaceTime = rivalsTime});
    AchievementChecks::CheckForRaceEndAchievementsAndLeaderboards(hasFlipPaint);
    AchievementChecks::CheckForMarginAchievements();
    RaceEventInfo::Instance().CurrentEvent = nullptr;
  }

  // Members are built in this order: the scripted service has to stand before the game starts and
  // the constructor takes it home.
  ScriptedPlayGames& service = ScriptedPlayGames::Install();
  PlayedGame game;
  Selector& selector = Selector::Instance();
};

TEST(Scores, AreTimesRoundedByTheirDigitsWithoutHours) {
  // Scores are thousandths of a second, with a half going to the even one: 10234.5 gives 10234 and
  // 10235.5 gives 10236. 3601.25 loses its hour and leaves 1250.
  const std::pair<float, int> cases[] = {{10.2345f, 10234}, {10.2355f, 10236}, {9.9996f, 10000},
                                         {65.5f, 65500},    {3601.25f, 1250},  {0, 0},
                                         {0.0125f, 12}};
  for (const auto& [seconds, score] : cases)
    EXPECT_EQ(Selector::ConvertTimeForGamePlatform(seconds), score) << seconds;
  // Game Center counts hundredths, so 1023.5 becomes 1024.
  EXPECT_EQ(Selector::ConvertTimeForGameCenter(10.235f), 1024);
  // The way back cuts off instead of rounding: 70.239 is 70.23.
  EXPECT_FLOAT_EQ(Selector::ConvertTimeFromGamePlatform(70239), 70.23f);
}

TEST_F(GamePlatform, FindsItsEntriesWhateverTheirPrefix) {
  EXPECT_EQ(Achievements::GetByCategoryIDName("grp.Reach130")->Idx(), 18);
  EXPECT_EQ(Leaderboards::GetByIDName(GameCenterCategoryIDs::CategoryIDName("Tier2Half"))->Idx(), 6);
  EXPECT_FALSE(Achievements::GetByCategoryIDName("other.Reach130"));
  EXPECT_FALSE(Achievements::GetByIdx(40));
}

TEST_F(GamePlatform, AnnouncesOnceWhileSignedOutAndPassesItOnAtTheSignIn) {
  selector.ReportAchievement(Reach130);
  EXPECT_TRUE(ShowsBanner());
  selector.ReportAchievement(Reach130);
  EXPECT_FALSE(ShowsBanner());
  // Even a status of unlocked doesn't keep the banner away while signed out.
  StatusOf(BigSpender) = AchievementData::unlocked;
  selector.ReportAchievement(BigSpender);
  EXPECT_TRUE(ShowsBanner());
  service.AnswerSignIns(false);

  // Asking for a board leads to another sign-in after the refused one; the achievements kept until
  // then go out ahead of the view.
  selector.ShowLeaderboard(Board::Tier1Half);
  service.AnswerSignIns(true);
  EXPECT_THAT(service.Calls, ElementsAre("earned Reach130", "earned BigSpender", "show boards"));
  EXPECT_EQ(StatusOf(Reach130), AchievementData::unlocked) << "before the service has answered";
  EXPECT_EQ(service.IDs.size(), 39u + 7);
  EXPECT_EQ(Player().PreferredAvatarType, eAvatarType::GOOGLE_PLAY_GAMES_AVATAR);
  EXPECT_EQ(Player().DisplayName(), "Robin");

  // Signed in, the game shows no banner of its own. A refused report leaves the status at
  // requested, and the second round sends it again and has it unlocked.
  for (const bool success : {false, true}) {
    selector.ReportAchievement(GoldPlated);
    EXPECT_FALSE(ShowsBanner());
    service.AnswerReports(success);
    EXPECT_EQ(StatusOf(GoldPlated), success ? AchievementData::unlocked : AchievementData::requested);
  }
}

TEST_F(GamePlatform, SaysSoWhenItsViewsCantBeReached) {
  // Static, as a local class can't use the ordinary variables of the function around it.
  static Names alerts;
  struct Offline : AndroidPlatform {
    eReachability GetReachability() override { return eReachability::OFFLINE; }
    void Alert(const std::string& text) override { alerts.push_back(text); }
  };
  BasePlatform::SetActivePlatform(std::make_unique<Offline>());
  selector.ShowAchievements();
  EXPECT_THAT(alerts, ElementsAre("There is no connection to the internet."));
}

TEST_F(GamePlatform, PostsOnlyBetterScoresAndTheOverallTimeThatFollows) {
  // Reported again after the sign-in, the same 12500 is still posted just once.
  selector.ReportScore(12500, Board::Tier1Quarter);
  service.AnswerSignIns(true);
  for (const auto& [score, board] : {std::pair{12500, Board::Tier1Quarter},
                                     {20000, Board::Tier1Half},
                                     {5000, Board::OverallEarnings},
                                     {5000, Board::OverallEarnings},
                                     {10239, Board::Tier2Quarter}})
    selector.ReportScore(score, board);
  // A tier without a quarter mile counts 360000 in the overall time: 12500 + 4 * 360000 = 1452500.
  // With Tier2Quarter it is 12500 + 10230 + 3 * 360000 = 1102730, 10239 being cut to hundredths.
  // The half mile isn't part of it, so it posts no new overall time.
  EXPECT_THAT(service.Calls, ElementsAre("score Tier1Quarter 12500", "score OverallTime 1452500",
                                         "score Tier1Half 20000", "score OverallEarnings 5000",
                                         "score Tier2Quarter 10239", "score OverallTime 1102730"));
}

TEST_F(GamePlatform, MendsListsThatDontFitTheTables) {
  StatusOf(Reach130) = AchievementData::requested;
  // Lists of the right length are left as they are.
  GameCenter::OnProfileChanged();
  EXPECT_EQ(StatusOf(Reach130), AchievementData::requested);
  Player().PlayerAchievements.pop_back();
  Player().PlayerScores.clear();
  selector.ReportAchievement(AllTier5);  // no place for either
  selector.ReportScore(1, Board::OverallTime);
  // The achievements start over instead of being topped up: Reach130 was requested before, and
  // Earned() still finds nothing.
  GameCenter::OnProfileChanged();
  EXPECT_THAT(Earned(), IsEmpty());
  EXPECT_EQ(SocialGamePlatformSelector::BestScore(Board::OverallTime), 3'600'000);
}

TEST_F(GamePlatform, OfTheOtherKindBringsTheProfileInLineWithItsService) {
  struct Binding : GameCenterBinding {
    std::string playerIdentifier() const override { return "G:7"; }
    void reportScore(int64_t score, Text) override { Scores.push_back(score); }
    std::vector<int64_t> Scores;
  };
  GameCenterBinding::SetActive(std::make_unique<Binding>());
  // Refers into the binding that SetActive() has taken over, so no other may be set while this is
  // in use.
  std::vector<int64_t>& scores = static_cast<Binding&>(GameCenterBinding::Active()).Scores;
  GameCenterManager::playerAuthenticated();
  EXPECT_EQ(Player().PreferredAvatarType, eAvatarType::GAME_CENTER_AVATAR);

  GameCenterManager::achievementMetadataLoaded({{Achievement(BigSpender).CategoryIDName(), "Secret", true}});
  EXPECT_TRUE(GameCenter::ReportAchievement(BigSpender));
  EXPECT_FALSE(ShowsBanner()) << "it is hidden";
  EXPECT_THAT(GameCenter::GetAchievementStringComparison(),
              testing::EndsWith("DIFFERENT: \nLocalisation: Money to Burn, Connect: Secret\n"));
  // The service's list unlocks what it names. BigSpender isn't in it and stays requested until its
  // own report is finished.
  GameCenterManager::achievementsLoaded({{"grp.Reach130"}});
  EXPECT_EQ(StatusOf(Reach130), AchievementData::unlocked);
  EXPECT_EQ(StatusOf(BigSpender), AchievementData::requested);
  GameCenterManager::reportAchievementFinished("BigSpender");
  // Unlocked by now, so there is nothing left to report.
  EXPECT_FALSE(GameCenter::ReportAchievement(BigSpender));

  EXPECT_TRUE(GameCenter::ReportScore(12500, Board::Tier1Quarter));
  selector.ReportScore(900, Board::OverallEarnings);  // it hasn't heard of this one
  // The loaded list is empty, so the 900 that was noted through the selector is sent as well.
  GameCenterManager::scoresLoaded({});
  EXPECT_THAT(scores, ElementsAre(12500, 1452500, 900));
}

TEST_F(GamePlatform, RewardsWhatHappensInARace) {
  const RaceEventData quarter{}, half{.IsHalfMile = true}, leader{.EventID = 10133};
  const RaceEventData daily{.Kind = eRaceEventKind::DailyBattle};
  // Many rows come in near pairs that hold a limit from both sides: under 10 seconds counts on the
  // quarter mile but not on the half, a margin of 0.009 is a hundredth and 0.011 isn't, three
  // perfect shifts earn something and two don't. First gear and flip paint need a win, and the
  // daily battle earns nothing although it is won with flip paint.
  const struct {
    const RaceEventData& Event;
    RaceResultsData You;
    float Rival;
    bool Flip;
    Names Earns;
  } cases[] = {{quarter, {.RaceTime = 9.99f}, 11.2f, false, {"Beat10SecQuarter", "WinByASecond"}},
               {half, {.RaceTime = 9.99f}, 11.2f, false, {"WinByASecond"}},
               {quarter, {.RaceTime = 12}, 12.009f, false, {"WinByPoint01"}},
               {quarter, {.RaceTime = 12}, 12.011f, false, {}},
               {half,
                {.RaceTime = 0.01f},
                0.02f,
                false,
                {"WinByPoint01"}},  // as a float, a hundredth is a little less
               {quarter, {.RaceTime = 12.009f, .FinishGear = 1}, 12, true, {"LoseByPoint01"}},
               {quarter, {.RaceTime = 12, .SpeedWhenCrossingFinishLine = 130}, 12, false, {"Reach130"}},
               {quarter,
                {.RaceTime = 12, .NumberOfChanges = 3, .NumberOfOptimalChanges = 3},
                11,
                false,
                {"PerfectShift"}},
               {quarter, {.RaceTime = 12, .NumberOfChanges = 2, .NumberOfOptimalChanges = 2}, 11, false, {}},
               {leader,
                {.RaceTime = 12, .FinishGear = 1},
                12.5f,
                true,
                {"BeatTier3CrewLeader", "WinInFirstGear", "WinWithFlipPaint"}},
               {leader, {.RaceTime = 13}, 12.5f, false, {}},
               {daily, {.RaceTime = 12}, 12.5f, true, {}}};
  for (const auto& each : cases) {
    EndRace(each.Event, each.You, each.Rival, each.Flip);
    EXPECT_EQ(Earned(), each.Earns) << each.You.RaceTime << " against " << each.Rival;
  }

  Selector::ResetScores();
  // Of these two the quarter mile leaves a best score, though it is lost; the faster daily battle
  // leaves none.
  EndRace(daily, {.RaceTime = 10.5f}, 11);
  EndRace(quarter, {.RaceTime = 11.234f}, 11);
  EXPECT_FLOAT_EQ(GameCenter::GetBestScoreForEvent(&quarter), 112.34f);
  EXPECT_EQ(GameCenter::GetBestScoreForEvent(&daily), 0);

  // Half is rounded down: of 41 events 20 would be enough.
  const int events = RaceEventDatabase::Instance().EventData()->Tier2.NumEvents();
  const std::pair<int, Names> progress[] = {
      {events / 2 - 1, {}}, {events / 2, {"HalfTier2"}}, {events, {"HalfTier2", "AllTier2"}}};
  for (const auto& [completed, earns] : progress) {
    Player().SetNumEventsCompleted(eCarTier::TIER_2, completed);
    // Lost by a whole second, so that the race itself earns nothing and the names come from the
    // progress alone.
    EndRace(quarter, {.RaceTime = 15}, 14);
    EXPECT_EQ(Earned(), earns);
  }
}

TEST_F(GamePlatform, ATiersLastRaceCompletesItAtOnce) {
  const BaseCarTierEvents& tier = RaceEventDatabase::Instance().EventData()->Tier1;
  // One event short: Book() has to count this win before the achievements are checked, or AllTier1
  // would come a race late.
  Player().SetNumEventsCompleted(eCarTier::TIER_1, tier.NumEvents() - 1);
  RaceEventInfo::Instance().CurrentEvent = &tier.LadderEvents.RaceEventGroups.back().RaceEvents.back();
  RaceSummary race{.You = {.IsWinner = true, .RaceTime = 15}, .Them = RaceResultsData{.RaceTime = 15.5f}};
  RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>(race.You));
  RaceResultsTracker::Them = std::make_shared<RaceResultsData>(*race.Them);
  RaceBooking::Book(race);
  EXPECT_THAT(Earned(), testing::Contains("AllTier1"));
  RaceEventInfo::Instance().CurrentEvent = nullptr;
}

TEST_F(GamePlatform, MeasurementsCallOnlyTheBestTimeABest) {
  const RaceEventData quarter{}, half{.IsHalfMile = true}, daily{.Kind = eRaceEventKind::DailyBattle};
  // The order matters, as each race leaves its time for the next. A time equal to the best is a
  // best, the half mile has a best of its own, and the daily battle gives none even at 9 seconds.
  const std::tuple<const RaceEventData&, float, const char*> races[] = {
      {quarter, 12.345f, "yes"}, {quarter, 12.346f, "no"}, {half, 20, "yes"},
      {quarter, 12.345f, "yes"}, {daily, 9, "no"},         {quarter, 11.111f, "yes"}};
  for (const auto& [event, seconds, isBest] : races) {
    EndRace(event, {.RaceTime = seconds}, 13);
    // EndRace() has cleared the event, and the measurement has to know which one was driven.
    RaceEventInfo::Instance().CurrentEvent = &event;
    EXPECT_EQ(MetricsCalculate::Get(Parameters::PBstAwd), isBest) << seconds;
  }
  RaceEventInfo::Instance().CurrentEvent = nullptr;
}

TEST_F(GamePlatform, IsOfferedAtHomeUnlessItIsSwitchedOff) {
  for (const bool isOff : {false, true}) {
    selector.SetGamePlatformDisabled(isOff);
    // Refreshed so that the screen takes up the switch; the tiles and the button are looked up
    // after that, anew in each round.
    VexaScreenManager::Instance()->RefreshTopScreen();
    game.Step(2);
    const Ref home = VexaScreenManager::Instance()->ActiveScreen()->Owner();
    const Ref tiles = home->GetBelow<StaticList>();
    for (const int tile : {1, 2}) EXPECT_EQ(tiles->GetItem(tile)->IsThisGreyedOut(), isOff);
    const Ref signIn = home->FindBelow("GooglePlayGamesLoginButton");
    EXPECT_EQ(signIn->Get<DummyTextButton>()->Runtime()->IsActive(), !isOff);
  }
}

// The rules name makers, cars and races of the content.
TEST_F(GamePlatform, WhatTheRulesNameIsInTheGame) {
  // Whatever the showroom sells is put through the checks. If a maker or the car got another name
  // in the content, its achievement could no longer be earned and would be missing from the list
  // below.
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars()) {
    if (!car->IsAvailableToBuyInShowroom()) continue;
    AchievementChecks::CheckForManufacturerAchievement(car->ManufacturerID);
    AchievementChecks::CheckForFordMustangAchievement(car->Key);
  }
  EXPECT_THAT(Earned(),
              ElementsAre("BuyDodge", "BuyChevrolet", "BuyPlymouth", "BuyPontiac", "BuyFordMustang"));

  const Names leaders = {"BeatTier1CrewLeader", "BeatTier2CrewLeader", "BeatTier3CrewLeader",
                         "BeatTier4CrewLeader", "BeatAllCrewLeaders"};
  // The tier counts along with the names, so the leader of the fifth has to give
  // BeatAllCrewLeaders. A win by half a second adds no achievement for the margin.
  for (int tier = 0; const std::string& leader : leaders) {
    const auto& crew = RaceEventDatabase::Instance()
                           .EventData()
                           ->GetTierEvents(static_cast<eCarTier>(tier++))
                           ->CrewBattleEvents;
    EndRace(crew.RaceEventGroups.back().RaceEvents.back(), {.RaceTime = 12}, 12.5f);
    EXPECT_THAT(Earned(), ElementsAre(leader));
  }
}

TEST_F(GamePlatform, RewardsSpendingAndCollecting) {
  Player().AddGold(300);
  // The amounts add up: 249 is one short, and the 1 after it reaches the 250 that are needed.
  Player().SpendGold(249);
  EXPECT_THAT(Earned(), IsEmpty());
  Player().SpendGold(1);
  EXPECT_THAT(Earned(), ElementsAre("Spendgold"));

  for (const char* car : {"MiniJCW", "LanciaStratos", "KazamaRaijin"})
    Player().GiveCar(car, 0, 0, false, false);
  // A car on order isn't owned yet, whereas an upgrade on order, further down, does count.
  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = 600, .arrivalType = ArrivalType::Car, .carId = "FordGT"});
  AchievementChecks::CheckForCarsOwnedAchievements();
  EXPECT_THAT(Earned(), IsEmpty()) << "the fourth is only on order";
  Player().GiveCar("ShelbyCobra", 0, 0, false, false);  // as a prize: nobody is at the dealer's
  EXPECT_THAT(Earned(), ElementsAre("BuyCarFrom4Tiers"));

  Player().SetCurrentlySelectedCarDBKey("MiniJCW");
  // Type 0 stays a level short of the others, which the engine upgrade on order then makes up for.
  for (int type = 0; type < static_cast<int>(eUpgradeType::NUM_UPGRADETYPES); ++type)
    Player().SetUpgradeLevelOwned(static_cast<eUpgradeType>(type), type == 0 ? 4 : 5);
  AchievementChecks::CheckForAllUpgradesAchievement();
  EXPECT_THAT(Earned(), IsEmpty());
  Arrival last{.deliveryTimeSecs = 600, .arrivalType = ArrivalType::Upgrade, .carId = "MiniJCW"};
  last.upgradeType = eUpgradeType::ENGINE;
  ArrivalManager::Instance().AddArrival(last);
  AchievementChecks::CheckForAllUpgradesAchievement();
  EXPECT_THAT(Earned(), ElementsAre("FullyUpgradeACar"));
}

}  // namespace
