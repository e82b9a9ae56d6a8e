// Levels, what they pay, and what races and purchases give on the way there.
#include <gtest/gtest.h>

#include "profile/xp_database.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "support/test_player.h"

namespace {

// Puts new data into the one shared database and returns that same object. References from earlier
// calls see the new data too, so a test must finish with one setting before it asks for the next.
const XPDatabase& With(const XPEventData& data) {
  XPDatabase::Instance().SetXPEvents(data);
  return XPDatabase::Instance();
}

TEST(Experience, MakesLevels) {
  // Has to come before the first With(), since it asks a database that nothing has been put into
  // yet.
  EXPECT_EQ(XPDatabase::Instance().CurrentLevelForXP(0), 1) << "before the data is there";
  const XPDatabase& rising = With({.LevelUpBaseXP = 100, .LevelUpIncrementPercent = 15});
  // The 15 percent are always taken of the base and not compounded: level 3 needs 130, not 132.
  // The totals add up, 100 + 115 + 130 = 345.
  for (const auto& [level, own, total] :
       {std::tuple(1, 100, 100), {2, 115, 215}, {3, 130, 345}, {4, 145, 490}}) {
    EXPECT_EQ(rising.XPPerLevel(level), own);
    EXPECT_EQ(rising.XPTotalAtEndOfLevel(level), total);
  }
  // Level 2 ends at 215 in total, and reaching that number already counts as level 3.
  EXPECT_EQ(rising.CurrentLevelForXP(214), 2);
  EXPECT_EQ(rising.CurrentLevelForXP(215), 3);

  const XPDatabase& even = With({.LevelUpBaseXP = 100});
  // At an even 100 for a level, 250 fill two levels and half of the third.
  EXPECT_EQ(even.CurrentLevelForXP(250), 3);
  EXPECT_EQ(even.ProgressThroughLevelForXP(250, 3), 0.5f);
  // 997 full levels are done, so the player is in the 998th. The huge amount after it stops at the
  // highest level.
  EXPECT_EQ(even.CurrentLevelForXP(99'799), 998);
  EXPECT_EQ(even.CurrentLevelForXP(1'000'000'000), XPDatabase::maxPlayerLevel);
  EXPECT_EQ(even.XPPerLevel(5000), 100);
}

TEST(Experience, PaysForEveryLevelThatIsCollected) {
  TestPlayer game;
  XPDatabase& xp = XPDatabase::Instance();
  // Half of the base gold of 2 is added for each level.
  With({.LevelUpBaseXP = 100, .LevelUpBaseGold = 2, .LevelUpIncrementPercentGold = 50});
  int gold = 0;
  xp.AddPlayerXP(200);
  xp.LevelUpPlayerToXP(gold);
  EXPECT_EQ(gold, 7);  // 3 for the first level, 4 for the second
  xp.AddPlayerXP(200);
  // Adding experience alone doesn't raise the level: 400 are there, but the last two levels count
  // once they are collected.
  EXPECT_EQ(xp.GetPlayerLevel(), 3);
  xp.LevelUpPlayerToXP(gold);
  // The third level pays 5 and the fourth 6. The variable holds what this call paid, not a running
  // sum, so with nothing to collect it goes back to 0.
  EXPECT_EQ(gold, 11);
  EXPECT_EQ(xp.GetPlayerLevel(), 5);
  xp.LevelUpPlayerToXP(gold);
  EXPECT_EQ(gold, 0);
  // The 7 and the 11 have been credited to the player by the calls themselves.
  EXPECT_EQ(game.Player().GetCurrentGold(), 18);
}

TEST(Experience, ComesFromRacesAndUpgrades) {
  TestPlayer game;
  const XPDatabase& xp = With({.XPForRaceEvent = 100,
                               .XPForCrewMember = 200,
                               .XPForCrewBoss = 300,
                               .XPForTyresUpgrade = 20,
                               .XPStageTyresModifier = 50,
                               .XPLossModifier = 50,
                               .XPTierModifier = 25});
  RaceEventInfo& race = RaceEventInfo::Instance();
  race.CurrentEvent = nullptr;
  EXPECT_EQ(xp.GetXPPrizeForRaceComplete(), 0);

  BaseCarTierEvents tier(eCarTier::TIER_4);
  tier.CrewBattleEvents.RaceEventGroups.resize(1);
  tier.CrewBattleEvents.RaceEventGroups[0].RaceEvents.resize(7);
  tier.LadderEvents.RaceEventGroups.resize(1);
  tier.LadderEvents.RaceEventGroups[0].RaceEvents.resize(2);
  for (int16_t i = 0; i < 7; i++)
    tier.CrewBattleEvents.RaceEventGroups[0].RaceEvents[static_cast<size_t>(i)].EventOrder = i;
  tier.LadderEvents.RaceEventGroups[0].RaceEvents[1].RaceReward.XPPrize = 0;
  // The lists must keep their size from here on, because CurrentEvent will point into them.
  tier.ProcessEvents();
  race.CurrentEventTier = eCarTier::TIER_4;
  const auto& crew = tier.CrewBattleEvents.RaceEventGroups[0].RaceEvents;
  const auto& ladder = tier.LadderEvents.RaceEventGroups[0].RaceEvents;
  // Tier 4 is three above the first, so prizes grow by 75 percent: 100 becomes 175, a crew
  // member's 200 becomes 350 and a boss's 300 becomes 525. Losing gives half, cut to a whole
  // number, so 87 and 262. A race whose own prize is 0 stays at 0.
  for (const auto& [event, won, lost] :
       {std::tuple(&ladder[0], 175, 87), {&ladder[1], 0, 0}, {&crew[3], 350, 175}, {&crew[4], 525, 262}}) {
    race.CurrentEvent = event;
    EXPECT_EQ(xp.GetXPPrizeForRaceComplete(true), won);
    EXPECT_EQ(xp.GetXPPrizeForRaceComplete(false), lost);
  }

  CarUpgradeData tyres;
  tyres.UpgradeType = eUpgradeType::TYRES;
  tyres.UpgradeLevel = 2;
  game.Profiles().GiveInitialCar();
  game.Player().GetCurrentCar()->CurrentTier = eCarTier::TIER_5;
  // Level 2 adds twice 50 percent and tier 5 four times 25, and the two multiply: 20 * 2 * 2 = 80.
  EXPECT_EQ(xp.GetXPPrizeForUpgradePurchase(tyres), 80);
  tyres.UpgradeType = eUpgradeType::NOT_SET;
  EXPECT_EQ(xp.GetXPPrizeForUpgradePurchase(tyres), 0);
}

}  // namespace
