// Where the player stands: the results of an online race, the ranking after a streak, the season's leaderboard, and
// his bonus on respect points.
#include <gmock/gmock.h>

#include "economy/currency_utils.h"
#include "economy/rp_bonus_manager.h"
#include "engine/kit/button.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_manager.h"
#include "online/network_replay_manager.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "race/race_results_tracker.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/ranking/leaderboard_entry.h"
#include "screens/online/ranking/rank_change_arrow.h"
#include "screens/results/race_re_common.h"
#include "screens/spare/bank_sequence.h"
#include "support/on_screen.h"
#include "support/played_online.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/rp_boost_list_item.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Fault = ScriptedServer::Fault;
using Tile = PlayedResults::Tile;

// The server call that is damaged when the screens are tested against faults.
constexpr const char* kCall = "ziz_active_leaderboards";

// Empty while it can't be seen.
std::string ShownText(const char* object) {
  // The first text whose object has this name wins. An empty result can mean either that no such
  // text is found or that the text itself is empty.
  for (const TextSprite* text : LiveScreen().GetAllBelow<TextSprite>())
    if (text->Owner()->Name() == object) return text->Text;
  return "";
}
std::vector<std::string> Ranks() {
  std::vector<std::string> ranks;
  // A row without a rank text is the gap between the top ten and the neighbours, and is listed as
  // "...".
  for (const LeaderboardEntry* row : LiveScreen().GetAllBelow<LeaderboardEntry>())
    ranks.push_back(row->RankPosText ? row->RankPosText->Text : "...");
  return ranks;
}

// Both ranks start at 162, so the first ranking shown has a known place to count from: reaching 87
// is a move of 75. The gold pays for racing again.
void GiveRank(PlayerProfile& player) {
  player.PlayerWorldRank = player.PreviousPlayerWorldRank = 162;
  player.AddGold(100);
}

// Gives each test a player online with a known rank, gold and respect points, and helpers to race
// and to open a screen. The base is constructed before the members, which is why race and results
// can take its game by reference.
class Ranking : public testing::Test, protected OnlinePlayer {
 protected:
  Ranking() : OnlinePlayer(GiveRank) { online.Server.RP = 4820; }

  // The leaderboard is chosen before the screen is pushed, as the screen is about that season. Any
  // pop-up is cleared first, so that one found afterwards belongs to the new screen, and the last
  // wait leaves time for the server's answer and the animations.
  void Open(ScreenKey screen) {
    SeasonFlowManager::LastPlayedMultiplayerLeaderboardID = ScriptedServer::kFirstLeaderboard;
    game.Wait(1);
    PopUpManager::Instance()->KillPopUp();  // what the workshop has to offer
    game.Wait(0.5f);
    VexaScreenManager::Instance()->PushScreen(screen);
    game.Wait(3);
  }
  // Driving and opponent are chosen together so that the outcome is settled beforehand, and the
  // result is checked before a test relies on it. The ASSERT macros return from the function they
  // stand in, so it has to be void.
  void Race(bool wins) {
    race.How = wins ? Driving::Well : Driving::Badly;
    online.StartRaceAgainst(wins ? ScriptedServer::RecordRun("MiniCooperS", 0, 0.7f)
                                 : ScriptedServer::RecordRun(Player().CurrentlySelectedCarDBKey(), 5));
    ASSERT_TRUE(race.DriveToResult());
    ASSERT_EQ(RaceResultsTracker::You()->IsWinner, wins);
  }

  PlayedRace race{game};
  PlayedResults results{game};
};

// ---- After a race

TEST_F(Ranking, AnOnlineWinPaysOnlyExperienceAndSaysWhichRaceOfTheLeagueItWas) {
  ASSERT_TRUE(online.EnterWorkshop());
  // Taken before the race, since the test compares what the player has afterwards with what he
  // had.
  const int cash = Player().GetCurrentCash(), gold = Player().GetCurrentGold(), xp = Player().GetPlayerXP();
  // Two wins already count in league 1, so the race that follows is its third: "3/6".
  StreakManager::SetCurrentLeague(1);
  for (int win = 0; win < 2; ++win) StreakManager::UpdateStreak(true);
  Race(true);
  // The camera's shake marks the point in the results from which the picture is timed.
  ASSERT_TRUE(game.StepUntil([] { return bool(GUICamera::Instance()->Get<GUICameraShake>()); }));
  game.Wait(1.5f);
  game.Picture("RaceRewards-online");
  EXPECT_THAT((std::vector{ShownText("Top"), ShownText("Middle"), ShownText("Bottom")}),
              ElementsAre("SILVER LEAGUE RACE", "3/6", "YOU WON"));
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  EXPECT_EQ(Player().GetCurrentGold(), gold);
  EXPECT_GT(Player().GetPlayerXP(), xp);
  EXPECT_FALSE(results.IsOffered(Tile::MultiplayerRestart) || results.IsOffered(Tile::Tune));
}

TEST_F(Ranking, AnOnlineLossCanBeSkippedToItsEndAndRacedAgainForGold) {
  ASSERT_TRUE(online.EnterWorkshop());
  Race(false);
  ASSERT_TRUE(results.Skip());
  EXPECT_EQ(ShownText("Bottom"), "YOU LOST");
  game.Wait(1);
  // Skipping goes straight to the end, so no shake may be left on the camera.
  EXPECT_FALSE(GUICamera::Instance()->Get<GUICameraShake>());
  game.Picture("RaceRewards-online-lost");
  // Both are read before the press, which spends the gold and leaves the results.
  const int gold = Player().GetCurrentGold(), price = RaceReCommon::GetMultiplayerRestartCost();
  EXPECT_GT(price, 0);
  results.PressTile(Tile::MultiplayerRestart);
  EXPECT_EQ(Player().GetCurrentGold(), gold - price);
}

// ---- The ranking

TEST_F(Ranking, ShowsThePlayerAmongHisNeighboursWithHisPrizeBandAndHowFarHeHasMoved) {
  ASSERT_TRUE(online.EnterWorkshop());
  // The steps build on each other, as each move is counted from the rank before: 162 to 87 is 75,
  // 87 to 1 is 86, 1 to 1 is none, and 1 to 123456 is 123,455. Turn is the arrow's angle in
  // degrees: 0 for a rise, 270 for no move, 180 for a fall. A null Sticker means that the text
  // isn't checked.
  const struct {
    int Rank;
    std::vector<std::string> Ranks;
    const char *Moved, *Sticker;
    float Turn;
  } kSteps[] = {{87, {"86", "87", "88", "89"}, "75", "TOP 100", 0},
                {1, {"", "1", "2", "3"}, "86", "TOP 10", 0},
                {1, {"", "1", "2", "3"}, "", "TOP 10", 270},
                {123456, {"123,455", "123,456", "123,457", "123,458"}, "123,455", nullptr, 180}};
  for (const auto& step : kSteps) {
    online.Server.Rank = step.Rank;
    Open(ScreenID::RespectRanking);
    if (step.Rank != 1) game.Picture(step.Rank == 87 ? "RespectRanking" : "RespectRanking-far");
    EXPECT_EQ(Ranks(), step.Ranks);
    EXPECT_EQ(ShownText("TitleText"), "STREAK LOST");
    const SceneObject& arrow = *LiveScreen().GetBelow<RankChangeArrow>()->Owner();
    EXPECT_EQ(arrow.GetBelow<TextSprite>()->Text, step.Moved);
    // Turns the arrow's upward vector and compares its height with the cosine of the angle: 1
    // points up, 0 lies sideways, -1 points down.
    const Vector3 tip = arrow.FindBelow("Arrow")->LocalRotation() * Vector3(0, 1, 0);
    EXPECT_NEAR(tip.y, std::cos(glm::radians(step.Turn)), 0.01f);
    if (step.Sticker) EXPECT_EQ(ShownText("PositionStickerText"), step.Sticker);
    // Leaving through the workshop lets the next step open the ranking anew with the next rank.
    game.Press("Return");
    ASSERT_TRUE(game.Reach(ScreenID::Workshop));
  }
}

TEST_F(Ranking, AWonLeagueIsOfferedForSharingAndLeadsToTheNextOneOnce) {
  ASSERT_TRUE(online.EnterWorkshop());
  Race(true);
  ASSERT_TRUE(results.Skip());
  // Fills the whole streak whatever its length, so that banking it wins the league.
  for (int win = 0; win < StreakManager::RacesPerLeague; ++win) StreakManager::UpdateStreak(true);
  StreakManager::BankIt();
  LeagueScreen::Mode = LeagueScreen::eMode::STARTING_NEW_LEAGUE;
  Open(ScreenID::RespectRanking);
  EXPECT_THAT(PopUpBody(), HasSubstr("BRONZE_LEAGUE_WON_TWEETOFFER_BODY"));
  game.Picture("RespectRanking-share");
  // Turns the offer to share down; the way on must be open all the same.
  game.Cancel();
  game.Wait(0.5f);
  game.Picture("RespectRanking-won");
  game.Tap("ButtonNext");
  EXPECT_TRUE(game.Reach(ScreenID::League));
  // Winning the league moves the player up by one and starts the streak from nothing.
  EXPECT_EQ(StreakManager::CurrentLeague(), 1);
  EXPECT_EQ(StreakManager::CurrentStreak(), 0);
}

TEST_F(Ranking, ASeasonThatHasEndedMeanwhileLeadsOutOfTheRace) {
  ASSERT_TRUE(online.EnterWorkshop());
  Race(true);
  ASSERT_TRUE(results.Skip());
  // Set by hand after the race, so the season seems to have changed while the player was driving.
  SeasonFlowManager::EndOfRaceSeasonChangeTriggered = true;
  Open(ScreenID::RespectRanking);
  EXPECT_EQ(PopUpBody(), "TEXT_SEASON_ENDED_RESPECT_RANKING_BODY");
  game.Confirm();
  EXPECT_TRUE(race.ReachFrontend());
}

TEST_F(Ranking, AfterTheFirstWinTheRowsWaitUntilRespectIsExplained) {
  ASSERT_TRUE(online.EnterWorkshop());
  Race(true);
  ASSERT_TRUE(results.Skip());
  std::erase(Player().ObjectivesCompleted, 11003);
  // The list of completed objectives was changed directly, so the manager has to work out the
  // current ones again before the screen opens.
  ObjectiveManager::Instance()->UpdateCurrentObjectives();
  Open(ScreenID::RespectRanking);
  EXPECT_EQ(PopUpBody(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_RESPECT_BODY");
  // The player's row stands off its place while the pop-up is open, and comes to rest at 0 only
  // after it has been confirmed.
  EXPECT_NE(LiveScreen().FindBelow("SlotPlayer")->LocalPosition().x, 0);
  game.Confirm();
  game.Wait(2);
  EXPECT_EQ(LiveScreen().FindBelow("SlotPlayer")->LocalPosition().x, 0);
}

TEST_F(Ranking, BothScreensCanBeLeftWhateverTheServerSends) {
  ASSERT_TRUE(online.EnterWorkshop());
  // Goes through each fault with both screens. Either may show a pop-up or open regardless; the
  // test asks only that there is a way back to the workshop and that the respect points are
  // unchanged.
  for (const Fault fault : ScriptedServer::kFaults) {
    online.Server.Damage(kCall, fault);
    for (const ScreenKey screen : {ScreenID::RespectRanking, ScreenID::Leaderboards}) {
      SCOPED_TRACE(EnumName(fault) + " " + EnumName(screen));
      const int rp = Player().GetPlayerRP();
      Open(screen);
      game.Wait(3);
      if (fault == Fault::NeverComes || fault == Fault::TooLarge)
        game.Picture(EnumName(screen) + "-" + EnumName(fault));
      // With a pop-up open, confirming it must lead out. Without one the keys differ: the
      // leaderboard is left with Escape, the ranking with Return.
      if (!PopUpBody().empty())
        game.Confirm();
      else
        game.Press(screen == ScreenID::Leaderboards ? "Escape" : "Return");
      ASSERT_TRUE(game.Reach(ScreenID::Workshop, 120));
      EXPECT_EQ(Player().GetPlayerRP(), rp);
    }
  }
  online.Server.AnswerHeldCalls();  // nobody is there any more to hear them
  // Gives the late answers time to arrive while the game runs on without the screens that asked.
  game.Wait(1);
}

// ---- The leaderboard

TEST_F(Ranking, TheLeaderboardHasTheTopTenAndThePlayersNeighboursButNobodyTwice) {
  ASSERT_TRUE(online.EnterMap());
  Player().SetPlayerRP(online.Server.RP);
  // The neighbours are two places to either side, less those already in the top ten. Rank 500
  // gives 498 to 502; rank 12 would give 10 to 14, but 10 is above already; rank 3 adds nothing,
  // not even the gap.
  const std::pair<int, std::vector<std::string>> kBelowTheTen[] = {
      {3, {}},
      {11, {"...", "11", "12", "13"}},
      {12, {"...", "11", "12", "13", "14"}},
      {500, {"...", "498", "499", "500", "501", "502"}}};
  for (const auto& [rank, below] : kBelowTheTen) {
    online.Server.Rank = rank;
    ASSERT_TRUE(online.PressPin(PlayedOnline::CustomType::Leaderboards));
    game.Wait(1.5f);
    const std::vector<std::string> ranks = Ranks();
    // Must stop the test when there are fewer than ten rows, as the next line steps ten past the
    // beginning.
    ASSERT_GE(ranks.size(), 10u);
    EXPECT_EQ(std::vector(ranks.begin() + 10, ranks.end()), below) << rank;
    if (rank == 3) game.Picture("Leaderboards");
    for (int step = 0; step < 4; ++step) game.Press("DownArrow");
    if (rank == 500) game.Picture("Leaderboards-neighbours");
    game.Press("Escape");
    ASSERT_TRUE(game.Reach(ScreenID::CareerModeMap));
    game.Wait(1);
  }
}

TEST_F(Ranking, ANameThatCannotBeDrawnGivesWayToTheUsersNumber) {
  ASSERT_TRUE(online.LogIn());
  // Built from its template without a screen, so Populate can be called on the same row twice.
  LeaderboardEntry& row = *BuildTemplate("Ranking/LeaderboardPlayerEntry")->Get<LeaderboardEntry>();
  const float x = row.RankPosText->Owner()->LocalPosition().x;
  // With a user number the name gives way to "user42"; -1 offers no number to fall back on, so the
  // name stays as it is.
  for (const int user : {42, -1}) {
    row.Populate(123456, 1, "走り屋", user, true);
    EXPECT_EQ(row.NameText->Text, user == 42 ? "user42" : "走り屋");
    // The rank moves left by 0.2 from where the template had it. Measuring from that first place
    // shows that a second filling doesn't move it again.
    EXPECT_NEAR(row.RankPosText->Owner()->LocalPosition().x, x - 0.2f, 1e-5f) << "however often it is filled";
  }
}

// ---- The bonus, and the bank

TEST_F(Ranking, TheBonusInTheTopBarLeadsToARowForEachOfItsShares) {
  ASSERT_TRUE(online.EnterWorkshop());
  // The player may have a bonus already, so the test counts from it: shares of 0.25 and 0.1 add 35
  // points.
  const float before = RPBonusManager::NavBarValue();
  for (const float share : {0.25f, 0.1f}) RPBonusManager::AddBonus(RPBonus::Card(share, 30));
  CommonUI::Instance()->GetRPBonusStats()->Owner()->GetBelow<Button>()->Click();
  ASSERT_TRUE(game.Reach(ScreenID::RPInfo));
  game.Picture("RPInfo");
  EXPECT_EQ(ShownText("RPBoostPercentageText"), Format("+{0}%", RoundToInt(before + 35)));
  float sum = 0;
  // The rows hold fractions, the title a percentage; together the rows must make up the title's
  // sum.
  for (const RPBoostListItem* row : LiveScreen().GetAllBelow<RPBoostListItem>()) sum += row->Multiplier * 100;
  EXPECT_NEAR(sum, before + 35, 0.01f);
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Workshop));

  // With the bonuses dropped the screen must still open and show a plain zero.
  RPBonusManager::Unload();
  Open(ScreenID::RPInfo);
  game.Picture("RPInfo-none");
  EXPECT_EQ(ShownText("RPBoostPercentageText"), "+0%");
}

TEST_F(Ranking, BankedCashIsCountedOutTheLongerTheMoreItIs) {
  ASSERT_TRUE(online.LogIn());
  BankSequence& bank = *BuildTemplate("Streak/Bank", &LiveScreen())->Get<BankSequence>();
  // Cash and the frames its countdown takes: nothing is done in one, 9 takes 36, and 100000 only
  // three times as long, at 108.
  for (const auto& [cash, frames] : {std::pair{0, 1}, {9, 36}, {100000, 108}}) {
    bank.Setup(cash, 2, true);
    bank.StartCountdown();
    // Shows the full sum so that it can be checked; the countdown is then started again to be
    // timed from its beginning.
    bank.ShowEverything(true);
    game.Step(5);
    EXPECT_EQ(ShownText("BankedTotalText"), CurrencyUtils::GetCashString(cash, false));
    bank.StartCountdown();
    int taken = 0;
    // Steps before it looks, so a sum of zero counts as one frame. The limit of 200 ends the loop
    // if the text never reaches zero.
    do game.Step();
    while (++taken < 200 && ShownText("BankedTotalText") != CurrencyUtils::GetCashString(0, false));
    EXPECT_NEAR(taken, frames, 1);
  }
}

}  // namespace
