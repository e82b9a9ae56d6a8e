// What the game makes of the server's seasons.
#include "online/seasons/season_countdown_manager.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_flow_manager.h"
#include "online/seasons/season_prize_system_manager.h"
#include "online/seasons/season_utilities.h"
#include "online_rules.h"
#include "profile/topics/online_record.h"
#include "texts/localisation_manager.h"

namespace {

using Seasons = OnlineRules;
using Told = SeasonServerDatabase;

TEST_F(Seasons, ThatComeWithTheGameAreComplete) {
  for (const SeasonEventMetadata& event : SeasonEventDatabase::Instance().GetAllEvents().Events) {
    EXPECT_TRUE(SeasonEventDatabase::Instance().LocalJsonContainsEvent(event.ID));
    EXPECT_TRUE(SeasonDatabase(event.SeasonInfoScreenAssetID).Configuration);
  }
  for (const SeasonPrizeMetadata& prize : SeasonPrizeDatabase::Instance().GetAllPrizes().Prizes) {
    int amount = 0;
    EXPECT_TRUE(prize.GetPrizeDataAsInt(amount) || CarDatabase::Instance().PeekGetCar(prize.Data))
        << prize.ID;
  }
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    EXPECT_EQ(car->CarUnlocksInSeason, 0) << car->Key << " could never be bought without a server";
}

TEST_F(Seasons, FollowEachOther) {
  const auto isFuture = [](int number) {
    return SeasonEventDatabase::Instance().IsSeasonFutureEvent(number);
  };
  Player().Online().SeasonLastPlayedLeaderboardID = SeasonFlowManager::LastPlayedMultiplayerLeaderboardID =
      11;
  EXPECT_EQ(Told::GetPrizeBands(11), (std::vector{9, 99, 999, 999999}));
  EXPECT_TRUE(SeasonUtilities::IsCarCurrentSeasonPrize(*CarDatabase::Instance().GetCar("KazamaRaijin")));
  // Season events are counted apart from leaderboards: while 11 runs, event 2 is still to come;
  // once 12 runs it no longer is, and 3 is the next.
  EXPECT_TRUE(!isFuture(1) && isFuture(2));
  EXPECT_TRUE(SeasonFlowManager::CanContinuePlayingMultiplayer());
  EXPECT_FALSE(SeasonFlowManager::HasSeasonChanged());

  Server.FinishSeason();
  // The standings are taken out and kept, to play the time between the end of a season and its
  // results.
  const auto standings = std::exchange(Server.Standings, {});
  HearOfSeasons();
  EXPECT_FALSE(Told::IsAnySeasonActive() || Told::AreStandingsUpToDate());
  EXPECT_TRUE(SeasonFlowManager::HasSeasonChanged());
  EXPECT_FALSE(SeasonFlowManager::CanContinuePlayingMultiplayer());

  Server.StartNextSeason();
  HearOfSeasons();
  // This goes from true back to false: with no season running the change was plain, but now that
  // 12 runs, the missing standings of 11 hold it back until they arrive below.
  EXPECT_FALSE(SeasonFlowManager::HasSeasonChanged()) << "its results aren't in yet";
  Server.Standings = standings;
  HearOfSeasons();
  EXPECT_TRUE(SeasonFlowManager::HasSeasonChanged());
  EXPECT_EQ(Told::GetMostRecentActiveSeasonLeaderboardID(), 12);
  EXPECT_TRUE(!isFuture(2) && isFuture(3));
  EXPECT_FALSE(SeasonUtilities::IsDataOutOfDate());

  Server.Leaderboards[0].prizes[0].prize_id = 777;
  HearOfSeasons();
  EXPECT_TRUE(SeasonUtilities::IsDataOutOfDate());
}

TEST_F(Seasons, GiveEachPrizeOnceAndTheBestLast) {
  SeasonPrizeSystemManager& prizes = SeasonPrizeSystemManager::Instance();
  // Board 6 is the older and gives its 12 first. From board 7 come 1, 2, 12 and 101, the car: its
  // second 12 is dropped, and 777 is skipped as unknown. The 12 of each board counts on its own.
  Server.Standings = {{.leaderboard_id = 7, .prizes = {101, 12, 2, 777, 1, 12}},
                      {.leaderboard_id = 6, .prizes = {12}}};
  HearOfSeasons();
  const int gold = Player().GetCurrentGold();
  std::vector<int> given;
  while (const auto prize = prizes.GetNextPrize()) {
    given.push_back(prize->PrizeID);
    prizes.AtomicAwardPrize(*prize);
    // The repeated award must do nothing, or the gold would grow by more than 80.
    prizes.AtomicAwardPrize(*prize);
  }
  EXPECT_EQ(given, (std::vector{12, 1, 2, 12, 101}));
  EXPECT_EQ(Player().GetCurrentGold(), gold + 80);
  EXPECT_TRUE(Player().IsCarOwned("KazamaRaijin"));
  // The server still lists the same prizes, but those already awarded are not owed again.
  HearOfSeasons();
  EXPECT_EQ(prizes.GetNumPrizesToAward(), 0);
}

TEST_F(Seasons, OweACarUntilTheGameHasIt) {
  SeasonPrizeSystemManager& prizes = SeasonPrizeSystemManager::Instance();
  const auto withCar = [](const char* key) {
    SeasonPrizeDatabase::Instance().ProcessEventAssetDataString(
        Format(R"({{ "Prizes": [{{ "ID": 101, "Type": "Car", "Data": "{0}" }}] }})", key));
  };
  Server.Standings = {{.leaderboard_id = 7, .prizes = {101}}};
  withCar("CarOfTheNextVersion");
  HearOfSeasons();
  EXPECT_FALSE(prizes.GetNextPrize()) << "nobody could show it to him";
  // Awarded past GetNextPrize, the unknown car must not mark board 7 as done, or the prize would
  // be lost once the game knows the car.
  prizes.AtomicAwardPrize({101, 7});
  EXPECT_FALSE(Player().HasSeasonPrizeBeenAwarded(7));

  withCar("KazamaRaijin");
  HearOfSeasons();
  ASSERT_TRUE(prizes.GetNextPrize());
  prizes.AtomicAwardPrize(*prizes.GetNextPrize());
  EXPECT_TRUE(Player().IsCarOwned("KazamaRaijin"));
}

TEST_F(Seasons, ThatHePlaysInAndTheirPrizesAreStoredAtOnce) {
  const auto stored = [&] {
    // One step is all the time there is to save. The profile is then loaded afresh, so the test
    // sees what reached storage and not what is in memory.
    Game.Step();
    PlayerProfile player(Player().Name());
    EXPECT_TRUE(player.Load());
    return player;
  };
  EXPECT_TRUE(SeasonFlowManager::OnReceivedPlayerList(nullptr));
  EXPECT_EQ(stored().Online().SeasonLastPlayedLeaderboardID, ScriptedServer::kFirstLeaderboard);

  Server.Standings = {{.leaderboard_id = 7, .prizes = {1}}};
  HearOfSeasons();
  SeasonPrizeSystemManager::Instance().AtomicAwardPrize({1, 7});
  EXPECT_TRUE(stored().HasSeasonPrizeBeenAwarded(7));
}

TEST_F(Seasons, CountDownWithoutJumping) {
  LocalisationManager::OnAssetSystemLoad();
  SeasonCountdownManager::UpdateEventCountdown(1, 100);
  DeviceClock::Advance(TimeSpan::FromSeconds(10));
  // 10 seconds after 100 there are 90 left. 390 is 300 off and is ignored; 400 is 310 off and is
  // taken over.
  SeasonCountdownManager::UpdateEventCountdown(1, 390);
  EXPECT_EQ(SeasonCountdownManager::GetSecondsRemaining(1), 90);
  SeasonCountdownManager::UpdateEventCountdown(1, 400);
  EXPECT_EQ(SeasonCountdownManager::GetSecondsRemaining(1), 400);

  // 18182 is 5 * 3600 + 3 * 60 + 2. Just over a day is still shown as a clock, two days in words.
  // -1 gives no text and, unlike 0, isn't an ended event.
  const std::pair<int, const char*> texts[] = {
      {-1, ""},           {0, "SEASON OVER"},  {5, "00:05"},           {182, "03:02"},
      {18182, "5:03:02"}, {86403, "24:00:03"}, {172800, "2 days left"}};
  // Each text gets an event of its own, from 11 on, because a countdown that is already known
  // ignores small corrections, such as 5 after 0.
  for (int event = 10; const auto& [seconds, text] : texts) {
    SeasonCountdownManager::UpdateEventCountdown(++event, seconds);
    EXPECT_EQ(SeasonCountdownManager::GetRemainingTimeString(event), text);
    EXPECT_EQ(SeasonCountdownManager::HasEventEnded(event), seconds == 0) << seconds;
  }
}

}  // namespace
