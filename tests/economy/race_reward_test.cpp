// The formula by which races are paid.
#include "economy/race_reward.h"

#include <gtest/gtest.h>

#include "economy/special_offers_controller.h"
#include "race/game_data_database.h"
#include "race/race_results_data.h"
#include "support/test_player.h"

namespace {

// The events come from the game's own data, but the multipliers and prizes are set here, so the
// expected sums don't change when the game is rebalanced.
class RaceRewards : public testing::Test {
 protected:
  RaceRewards() {
    GameDataDatabase::Instance().OnAssetDatabaseLoaded();
    RaceEventDatabase::Instance().Load();
    // In the order of use below: a great launch, each good shift, each optimal shift, and the
    // share of the prize that a loser gets.
    const_cast<GameData&>(GameDataDatabase::Instance().GameData()).RewardsMultipliers = {
        .RegulationRaceMultipliers = {0.1f, 0.02f, 0.0839f, 0.25f},
        .DailyBattleMultipliers = {{}, 1.5f, 1.5f, 1.5f}};
  }

  const BaseCarTierEvents& Tier() {
    return *RaceEventDatabase::Instance().EventData()->GetTierEvents(eCarTier::TIER_1);
  }
  // The event is a copy, so the database keeps its own rewards. It is taken from a category
  // because regulation races and daily battles are paid by different rules.
  static RaceEventData Paying(const RaceEventTopLevelCategory& category, int cash, int gold) {
    RaceEventData event = category.FirstGroup()->RaceEvents.front();
    event.RaceReward = {.GoldPrize = gold, .CashPrize = cash};
    return event;
  }
  // The whole list is replaced, so a second call ends the first offer. The dates are wide enough
  // for any clock that the tests use.
  void Offer(SpecialOffer::OfferType type, int amount) {
    SpecialOffersDatabase::Instance().Configuration.Offers = {
        {.Name = "now", .Type = type, .Amount = amount, .StartDate = "01/01/2000", .EndDate = "01/01/2037"}};
  }

  TestPlayer Game;
};

TEST_F(RaceRewards, PayForGoodDriving) {
  const RaceEventData event = Paying(Tier().RegulationRaceEvents, 1000, 3);
  RaceResultsData result{
      .IsWinner = true, .NumberOfGoodChanges = 2, .NumberOfOptimalChanges = 3, .GreatLaunch = true};
  const RaceReward won = RaceReward::Of(event, result);
  EXPECT_EQ(won.Prize, 1000);
  EXPECT_EQ(won.PerfectStart, 100);
  // 0.0839 of 1000 is 83.9, cut to 83 before it is multiplied: 249, not 251.
  EXPECT_EQ(won.PerfectShifts, 3 * 83) << "each is cut to whole cash";
  EXPECT_EQ(won.GoodShifts, 40);
  EXPECT_EQ(won.TotalCash(), 1389);
  EXPECT_EQ(won.Gold, 3);

  result.IsWinner = false;
  const RaceReward lost = RaceReward::Of(event, result);
  // Only the prize shrinks to a quarter. The 389 for good driving is paid in full, which makes
  // 639.
  EXPECT_EQ(lost.Prize, 250);
  EXPECT_EQ(lost.TotalCash(), 639);
  EXPECT_EQ(lost.Gold, 0);
}

TEST_F(RaceRewards, AreHigherWithAnOffer) {
  const RaceResultsData won{.IsWinner = true};
  const RaceEventData regulation = Paying(Tier().RegulationRaceEvents, 1001, 3);
  const RaceEventData daily = Paying(Tier().DailyBattleEvents, 1000, 3);
  Offer(SpecialOffer::OfferType::RegRaceBonus, 25);
  // 1001 and a quarter of it make 1251.25, cut to whole cash.
  EXPECT_EQ(RaceReward::Of(regulation, won).Prize, 1251);
  EXPECT_EQ(RaceReward::Of(regulation, won).Gold, 3);
  const int prize = RaceReward::Of(daily, won).Prize;
  Offer(SpecialOffer::OfferType::DailyBattleGold, 40);
  // The amount of this offer is the gold itself: it replaces the 3 and is no percentage.
  EXPECT_EQ(RaceReward::Of(daily, won).Gold, 40);
  EXPECT_EQ(RaceReward::Of(daily, won).Prize, prize);
}

TEST_F(RaceRewards, AreNoLessThanWasPromised) {
  const RaceEventData daily = Paying(Tier().DailyBattleEvents, 1000, 4);
  const RaceResultsData won{.IsWinner = true};
  EXPECT_EQ(RaceReward::Of(daily, won).Prize, 1000) << "his row of days is broken";
  EXPECT_EQ(RaceReward::Of(daily, won, 2).Prize, 2000);
  EXPECT_EQ(RaceReward::Of(daily, won, 2).Gold, 8);
  // The promised multiplier holds for a lost race too.
  EXPECT_EQ(RaceReward::Of(daily, {}, 2).TotalCash(), 2 * RaceReward::Of(daily, {}).TotalCash());
  Game.Player().DoDailyBattle();
  DeviceClock::Advance(TimeSpan::FromDays(1));
  // The promise is a lower bound, not a factor on top: yesterday's battle makes today's worth 1.5,
  // which is more than the promised 1.
  EXPECT_EQ(RaceReward::Of(daily, won, 1).Prize, 1500) << "it has grown";
}

}  // namespace
