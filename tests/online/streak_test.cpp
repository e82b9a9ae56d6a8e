// Streaks, what they are worth, and how hard the next one is.
#include "online/difficulty_manager.h"
#include "online_rules.h"
#include "profile/topics/online_record.h"

namespace {

using Streak = OnlineRules;
using Result = StreakManager::eStreakResult;

TEST_F(Streak, PaysItsLeaguesCashWhenItIsBanked) {
  StreakData& data = MultiplayerDatabase::Instance().Configuration.StreakData;
  data.PerTierStreakInfos[0].CashMultiplier = 0.25f;  // 900 and 1800 become 220 and 450
  const int cash = Player().GetCurrentCash();
  StreakManager::BankIt();
  EXPECT_FALSE(StreakManager::HasBanked());

  StreakManager::SetCurrentLeague(1);
  Win(2);
  // 220 + 450, held in the bank; the player's own cash doesn't change until BankIt.
  EXPECT_EQ(StreakManager::CashBank(), 670);
  EXPECT_EQ(Bank().GetCurrentRPBank(false), 75);
  EXPECT_EQ(StreakManager::AccumulatedRPPrizeForStreakPosition(7), 75);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  StreakManager::BankIt();
  EXPECT_EQ(Player().GetCurrentCash(), cash + 670);
  EXPECT_EQ(StreakManager::GetLastStreakResult(), Result::Won);
}

TEST_F(Streak, EndsWithTheSixthWinOrALoss) {
  std::vector<Result> heard;
  StreakManager::StreakCompletedEvent.Add(nullptr, [&](Result result) { heard.push_back(result); });
  StreakManager::ResetBank();
  // The sixth win closes the streak by itself: Won is heard though BankIt isn't called. Win n adds
  // 10 * n RP, and 10 + 20 + 30 + 40 + 50 + 60 = 210.
  Win(6);
  EXPECT_EQ(StreakManager::CardsBank(), 3);
  EXPECT_EQ(Bank().GetCurrentRPBank(false), 210);

  StreakManager::ResetBank();
  Win(4);
  Race(15);
  EXPECT_EQ(StreakManager::CurrentStreak(), 4) << "he may still race it again";
  // The loss alone left the streak at 4; giving up is what empties the bank and sends Lost.
  StreakManager::LoseStreak(0);
  EXPECT_EQ(StreakManager::CashBank() + StreakManager::CardsBank() + StreakManager::LastStreak(), 0);
  EXPECT_EQ(heard, (std::vector{Result::Won, Result::Lost}));
}

TEST_F(Streak, LosesItsRPUnlessTheAgentSavesAShare) {
  const struct {
    float Seconds;
    bool WithAgent;
    int Worth, Losses;
  } lastRaces[] = {
      {13, false, 60, 0}, {15, false, 0, 1}, {15, true, 30, 1}, {14, false, 60, 0}};  // a dead heat is won
  for (const auto& last : lastRaces) {
    StreakManager::ResetBank();
    // Two wins are worth 10 + 20, and a third adds 30. If the third race is lost, 0 is left, or 30
    // with the agent.
    Win(2);
    Race(last.Seconds, last.WithAgent);
    EXPECT_EQ(Bank().GetCurrentRPBank(true), last.Worth) << last.Seconds;
    EXPECT_EQ(Bank().RestartLoseCount, last.Losses) << last.Seconds;
  }
}

TEST_F(Streak, BanksOnlyRacesThatFollowEachOther) {
  // A race for position 7 can't open an empty bank, so the reset finds nothing to pass on.
  Bank().AddReplayToBank(RunOf(13), RunOf(14), 0, 7);
  Bank().ResetBank();
  EXPECT_TRUE(Bank().rankIsUpToDate()) << "nothing to send";

  Win(1);
  // After one win the next position is 1, so a race for 2 isn't taken and the 10 stays.
  Bank().AddReplayToBank(RunOf(13), RunOf(14), 0, 2);
  EXPECT_EQ(Bank().GetCurrentRPBank(false), 10);
  Race(15);
  // The lost race gives its position back, so the repeat can fill it: 10 + 20 = 30.
  Bank().RemoveLastReplayFromBank(StreakManager::CurrentTripleStreak());
  Win(1);
  EXPECT_EQ(Bank().GetCurrentRPBank(false), 30);
}

TEST_F(Streak, NewOpponentsCostMoreEachTime) {
  // Halves go to the even ten: 145 becomes 140 and 155 becomes 160. Past the end of the list the
  // last cost stays.
  MultiplayerDatabase::Instance().Configuration.StreakData.PlayerListRefreshCosts = {{0}, {145}, {155}};
  for (const int cost : {0, 140, 160, 160}) {
    EXPECT_EQ(StreakManager::RefreshCostCash(), cost);
    StreakManager::UpdateRefreshCost();
  }
}

using Matchmaking = OnlineRules;

TEST_F(Matchmaking, AsksForTimesAroundTheBestOfTheCar) {
  MultiplayerDatabase::Instance().Configuration.DifficultySettings.Bronze = {
      .VarianceCurve = {{14, 3}, {10, 1}}, .RaceWindow = {0, 0.5f, 1}};
  DifficultyManager::OnProfileChanged();
  // With the adjustment this makes 11.8, which the 11, 12 and 13 at the end lie around. The
  // beginner's times, 14 to 16, don't follow it although it is already set.
  Player().GetCurrentCar()->TightLoopQuarterMileTime = 12.3f;
  Player().GetCurrentCar()->TightLoopQuarterMileTimeAdjust = -0.5f;
  const auto times = [] {
    std::vector<float> sorted = DifficultyManager::GetMatches(3);
    std::ranges::sort(sorted);
    return sorted;
  };
  EXPECT_EQ(times(), (std::vector<float>{14, 15, 16})) << "a beginner's";
  Player().Online().BestEverMultiplayerWinStreakBanked = 4;
  DifficultyManager::SetDifficultyRatio(0.5f);
  EXPECT_EQ(times(), (std::vector<float>{11, 12, 13}));
}

TEST_F(Matchmaking, GetsHarderAfterCleanStreaksAndEasierAfterAPause) {
  // Plays one streak from an empty bank to the next list of opponents and gives the ratio then.
  // Each call starts from the ratio that the one before left, so the order of the calls below
  // matters.
  const auto play = [](std::initializer_list<bool> wins) {
    StreakManager::ResetBank();
    DifficultyManager::OnStreakStarted();
    for (const bool won : wins) {
      DifficultyManager::OnMultiplayerFinishedRace(13, won);
      StreakManager::UpdateStreak(won);
    }
    StreakManager::ResetOpponentsList();
    return DifficultyManager::DifficultyRatio();
  };
  DifficultyManager::SetDifficultyRatio(0.5f);
  EXPECT_FLOAT_EQ(play({}), 0.5f);
  EXPECT_FLOAT_EQ(play({true, false}), 0.5f);
  EXPECT_FLOAT_EQ(play({true, false, true}), 0.55f) << "the lost race was driven again";
  EXPECT_FLOAT_EQ(play({true, true, true, true, true, true}), 0.65f);

  const DateTime now(2026, 3, 1);
  Player().Online().LastPlayedMultiplayer = now.AddHours(-32);
  FalloffDifficultyModifier::ApplyFalloffModifier = true;
  EXPECT_FLOAT_EQ(play({}), 0.65f) << "not by this computer's clock";
  Game.TellServerTime(now);
  // Now the pause of 32 hours counts and takes 0.1 off. The second call takes off nothing more for
  // the same pause.
  EXPECT_NEAR(play({}), 0.55f, 0.001f);
  EXPECT_NEAR(play({}), 0.55f, 0.001f);
}

}  // namespace
