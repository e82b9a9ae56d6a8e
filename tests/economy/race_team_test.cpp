// The race team: hired by the race or by the minute, one by one or all together.
#include <gtest/gtest.h>

#include "economy/consumables_manager.h"
#include "economy/extension_methods.h"
#include "economy/iap_database.h"
#include "engine/base/clock.h"
#include "handover/shop.h"
#include "support/test_player.h"

namespace {

using Type = eCarConsumables;
using Manager = ConsumablesManager;

// The three times for the whole team all differ, so a mixed-up setting shows in the minutes that
// are left.
class RaceTeam : public testing::Test {
 protected:
  RaceTeam() {
    Game.TellServerTime(DateTime(2026, 6, 1));
    IAPDatabase::Instance().Configuration = {.WholeTeamConsumableMinutes = 100,
                                             .WholeTeamRenewalMinutes = 60,
                                             .WholeTeamRenewalAvailableMinutes = 30};
  }
  // The last two arguments are the price in cash and gold, nothing here. Only one test below pays.
  void Hire(Type type, int minutes, int races = 0) {
    Manager::SetupRaceTeamConsumable(type, {.MinutesActive = minutes, .RacesActive = races}, 0, 0);
  }
  // To the nearest minute: the server's clock runs on.
  int Minutes(Type type) {
    // Adding a half and cutting turns 89.98 into 90, which is right for times that aren't
    // negative.
    return static_cast<int>(Game.Player().GetConsumableTimeRemaining(type).TotalMinutes() + 0.5);
  }

  TestPlayer Game;
};

TEST_F(RaceTeam, IsHiredByTheRaceOrByTheMinute) {
  Game.Player().AddCash(1000);
  Game.Player().AddGold(10);
  Manager::SetupRaceTeamConsumable(Type::Tyre, {.RacesActive = 3}, 300, 4);
  EXPECT_EQ(Game.Player().GetConsumableRacesLeft(Type::Tyre), 3);
  EXPECT_EQ(Game.Player().GetCurrentCash(), 700);
  EXPECT_EQ(Game.Player().GetCurrentGold(), 6);

  Hire(Type::Nitrous, 30);
  Hire(Type::Nitrous, 15);
  EXPECT_EQ(Minutes(Type::Nitrous), 15) << "what was left is lost";
  // 15 and 30 make 45, where a plain hiring would have left 30.
  Manager::SetupRaceTeamConsumablePrize(Type::Nitrous, 30);
  EXPECT_NEAR(Minutes(Type::Nitrous), 45, 1) << "a prize adds to it";
}

TEST_F(RaceTeam, WorksAsAWholeForALimitedTime) {
  Hire(Type::WholeTeam, 50);
  Hire(Type::EngineTune, 50);
  Hire(Type::Tyre, 0, 2);
  // The shop's purchase type has to be set before the call below, which takes no argument and goes
  // by it.
  Manager::PurchaseTypeForShop = ShopPurchaseType::Renew;
  Manager::SetupWholeTeamConsumable();
  // A renewal gives 60 minutes and keeps at most 30 of what was left: 50 becomes 90, and those who
  // weren't hired by the minute get 60. Races already paid for are kept beside the minutes.
  for (const auto& [type, minutes] :
       {std::pair(Type::WholeTeam, 90), {Type::EngineTune, 90}, {Type::Nitrous, 60}, {Type::Tyre, 60}})
    EXPECT_NEAR(Minutes(type), minutes, 1) << EnumName(type);
  EXPECT_EQ(Game.Player().GetConsumableRacesLeft(Type::Tyre), 2);

  // This ends everyone's work, including the two races that the tyre crew had left.
  Manager::RevokeWholeTeamConsumable();
  EXPECT_FALSE(Game.Player().AnyConsumablesActive());
  Manager::PurchaseTypeForShop = ShopPurchaseType::Buy;
  Manager::SetupWholeTeamConsumable();
  EXPECT_EQ(Minutes(Type::PRAgent), 100);
}

TEST_F(RaceTeam, StaysByTheServersClockOnceThatIsKnown) {
  iOSEvents::PauseApp();  // nobody knows it now
  Hire(Type::PRAgent, 60);
  EXPECT_FALSE(Game.Player().GetConsumableExpireTimeSync(Type::PRAgent).IsSet());
  Game.StepUntil([] { return ServerSynchronisedTime::Instance().ServerTimeValid(); });
  // One more frame, so that the profile can take note of the time that has just become known.
  Game.Step();
  EXPECT_TRUE(Game.Player().GetConsumableExpireTimeSync(Type::PRAgent).IsSet());
  // A count by the device's clock would now say a day more, 1500 minutes.
  DeviceClock::Advance(TimeSpan::FromDays(-1));
  EXPECT_NEAR(Minutes(Type::PRAgent), 60, 1);
}

// 15 and 25 both become 20, and 5 becomes 0. Ordinary rounding would give 30 and 10 for the last
// two.
TEST(RoundingToTens, GoesToTheEvenOneHalfway) {
  for (const auto& [number, rounded] : {std::pair(14, 10), {16, 20}, {15, 20}, {25, 20}, {-15, -20}, {5, 0}})
    EXPECT_EQ(ExtensionMethods::RoundToNearest10(number), rounded) << number;
}

}  // namespace
