// The tank: it fills as time goes by, races empty it, and for a time that was bought it is always full.
#include "economy/fuel_manager.h"

#include <gtest/gtest.h>

#include "data/currency_configuration_database.h"
#include "economy/iap_database.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/base/clock.h"
#include "race/game_data_database.h"
#include "support/test_player.h"

namespace {

constexpr int kInterval = 600, kTank = 10;  // seconds for a pip, pips

// Sets up a tank of 10 pips that gains one in 600 seconds, and counts the events it sends. The
// settings are in place before the manager is enabled, and each test starts with a full tank.
class Fuel : public testing::Test {
 protected:
  Fuel() {
    CurrencyConfigurationDatabase::Instance().ProcessEventAssetDataString(
        R"({ "CurrencyData": { "Fuel": { "FuelTankSize": 10 } } })");
    const_cast<GameData&>(GameDataDatabase::Instance().GameData()).FuelReplenishTime = kInterval;
    IAPDatabase::Instance().Configuration = {
        .UpgradedGasTankSize = 20, .UnlimitedFuelMinutes = 60, .UnlimitedFuelRenewalAvailableMinutes = 30};
    // Counts reports, not pips: a wait that brings two pips at once raises it by one.
    Tank.OnFuelAutoReplenish.Add(&Tank, [this] { Filled++; });
    Tank.OnFuelTimerUpdated.Add(&Tank, [this] { Ticks++; });
    Tank.OnFuelUnlimitedRevoked.Add(&Tank, [this] { UnlimitedEnded++; });
    Tank.SetEnabled(true);
    Fill(kTank);
  }

  // Brings the tank to an exact number and starts a new interval from now. The counters are
  // cleared last, so that nothing reported during the filling is counted.
  void Fill(int pips) {
    Tank.EmptyTank();
    Tank.AddFuel(pips, FuelReplenishTimeUpdateAction::UPDATE, FuelAnimationLockAction::DONTCARE);
    Filled = Ticks = 0;
  }
  // Zero just lets the game react to something a test has changed. A negative number turns the
  // clock back.
  void Wait(int seconds) {
    DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
    Game.Step();
  }

  TestPlayer Game;
  FuelManager& Tank = FuelManager::Instance();
  int Filled = 0, Ticks = 0, UnlimitedEnded = 0;
};

TEST_F(Fuel, WaitsForALessonButItsCountdownRuns) {
  Fill(7);
  Tank.StopFuelRefills = true;
  // While refills are stopped the timer still reports, but the pip that falls due is held back.
  Wait(5);
  EXPECT_EQ(Ticks, 1);
  Wait(kInterval);
  EXPECT_EQ(Tank.GetFuel(), 7);
  Tank.StopFuelRefills = false;
  // More than an interval has gone by, so the first step after the stop brings the pip at once.
  Wait(0);
  EXPECT_EQ(Tank.GetFuel(), 8);
}

TEST_F(Fuel, ComesPipByPipUpToTheTanksSize) {
  Fill(7);
  // Two whole intervals take 1200 of the 1500 seconds and bring two pips.
  Wait(1500);
  EXPECT_EQ(Tank.GetFuel(), 9);
  EXPECT_EQ(Tank.TimeUntilNextReplenish(), kInterval) << "what was left of an interval is dropped";
  Wait(100);
  EXPECT_EQ(Tank.TimeUntilNextReplenish(), kInterval - 100);
  EXPECT_EQ(Tank.TimeWhenWillAutoRefill(), VexaDateTime::UtcNow().AddSeconds(kInterval - 100));
  // 50 intervals could bring 50 pips, but filling stops after one, at the tank's size.
  Wait(50 * kInterval);
  EXPECT_EQ(Tank.GetFuel(), kTank);
  EXPECT_EQ(Filled, 2);
  EXPECT_FALSE(Tank.IsWaitingToReplenish());

  // The bigger tank holds 20, so a tank with 10 pips starts to fill again.
  Game.Player().HasUpgradedFuelTank = true;
  Wait(kInterval);
  EXPECT_EQ(Tank.GetFuel(), 11);
}

TEST_F(Fuel, ComesAnewOnlyOnceTheTankIsNoLongerFull) {
  // A tank may hold more than its size, 12 of 10 here. Waiting neither adds to that nor takes it
  // away.
  for (const int before : {kTank, kTank + 2}) {
    Fill(before);
    Wait(86400);
    EXPECT_EQ(Tank.GetFuel(), before);
    EXPECT_TRUE(FuelManager::Instance().FuelTankIsFull());
    ASSERT_TRUE(Tank.SpendFuel(4));
    // The day spent full must not count: the interval starts when the pips are spent, so one
    // second later nothing has come.
    Wait(1);
    EXPECT_EQ(Tank.GetFuel(), before - 4) << before;
    Wait(kInterval);
    EXPECT_EQ(Tank.GetFuel(), before - 3) << before;
  }
  // Neither asking for more than there is nor adding a negative number changes the 9 pips left
  // from the second round.
  EXPECT_FALSE(Tank.SpendFuel(50));
  Tank.AddFuel(-3, FuelReplenishTimeUpdateAction::UPDATE, FuelAnimationLockAction::OBEY);
  EXPECT_EQ(Tank.GetFuel(), 9);
}

// An hour or a year, there and back again, while the game runs and while it is closed.
TEST_F(Fuel, ComesNeitherSoonerNorLaterWhenTheClockIsTurned) {
  for (const double hours : {1.0, -1.0, 24.0 * 365, -24.0 * 365}) {
    SCOPED_TRACE(hours);
    Fill(5);
    Wait(200);
    DeviceClock::Set(DeviceClock::UtcNow().AddHours(hours));
    // 200 seconds before the turn and 100 after it make 300, however far the clock has jumped in
    // between.
    Wait(100);
    EXPECT_EQ(Tank.GetFuel(), 5);
    EXPECT_EQ(Tank.TimeUntilNextReplenish(), kInterval - 300);

    Game.ChangePlayer("somebody7");
    // Turned back while somebody else plays, so the time left has to survive both the file and the
    // jump.
    DeviceClock::Set(DeviceClock::UtcNow().AddHours(-hours));
    Game.ChangePlayer("temp");
    EXPECT_NEAR(Tank.TimeUntilNextReplenish(), kInterval - 300, 2);
    // About 300 seconds are left; 302 cover the tolerance of the check above.
    Wait(kInterval - 298);
    EXPECT_EQ(Tank.GetFuel(), 6);
  }
}

// As files are that were stored while the clock was ahead.
TEST_F(Fuel, ComesInAnIntervalAlthoughTheFileSaysNextYear) {
  Fill(5);
  Game.Player().ProfileData().LastFuelAutoReplenishedTime = VexaDateTime::UtcNow().AddDays(365);
  Game.ChangePlayer("somebody7");
  Game.ChangePlayer("temp");
  // A last pip in the future can't be counted from, so one full interval starts at loading instead
  // of a wait of a year.
  EXPECT_EQ(Tank.TimeUntilNextReplenish(), kInterval);
  Wait(kInterval);
  EXPECT_EQ(Tank.GetFuel(), 6);
}

TEST_F(Fuel, FillsTheTankWhenTheFileHasNoDateOfTheLastPip) {
  Fill(5);
  // An empty date stands for a file without one. It leads to a full tank at the next step.
  Game.Player().ProfileData().LastFuelAutoReplenishedTime = DateTime();
  Wait(1);
  EXPECT_EQ(Tank.GetFuel(), Tank.CurrentMaxFuel());
}

TEST_F(Fuel, IsShownLaterWhileTheGaugeIsLocked) {
  Fill(3);
  Tank.FuelLockedState(true);
  // The pips count at once, but under OBEY the report of them is kept until the gauge is unlocked.
  // Unlocking it a second time reports nothing more.
  Tank.AddFuel(5, FuelReplenishTimeUpdateAction::KEEP, FuelAnimationLockAction::OBEY);
  EXPECT_EQ(Tank.GetFuel(), 8);
  EXPECT_EQ(Filled, 0);
  Tank.FuelLockedState(false);
  Tank.FuelLockedState(false);
  EXPECT_EQ(Filled, 1);
}

TEST_F(Fuel, IsUnlimitedForAWhile) {
  Fill(4);
  UnlimitedFuelManager::Apply();
  Wait(1);
  EXPECT_EQ(Tank.GetFuel(), kTank);
  // While it lasts, what is spent is back at the next step, without an interval to wait for.
  Tank.SpendFuel(6);
  Wait(1);
  EXPECT_EQ(Tank.GetFuel(), kTank);
  Tank.SpendFuel(6);
  // Uses up the bought hour with 4 pips in the tank. Its end is reported once, and the step after
  // it must stay quiet.
  Wait(60 * 60);
  EXPECT_FALSE(UnlimitedFuelManager::IsActive());
  EXPECT_EQ(UnlimitedEnded, 1);
  EXPECT_EQ(Tank.GetFuel(), kTank) << "the hour has brought six pips";
  Wait(1);
  EXPECT_EQ(UnlimitedEnded, 1);
  EXPECT_EQ(Game.Player().UnlimitedFuelMinutesPurchased, 0);
}

TEST_F(Fuel, IsUnlimitedNoLongerThanAllowed) {
  const auto minutesLeft = [] { return UnlimitedFuelManager::TimeRemaining().TotalMinutes(); };
  UnlimitedFuelManager::Apply();
  Wait(10 * 60 - 20);
  UnlimitedFuelManager::Apply();  // 50 minutes and some seconds are left
  // 580 seconds are gone, so 50:20 were left. The second purchase adds 40 minutes instead of 60,
  // as no more than 90 may be had: the 60 of a purchase and the 30 in which it can be renewed.
  EXPECT_NEAR(minutesLeft(), 90 + 20 / 60.0, 0.01);
  Wait(-5 * 60);
  EXPECT_NEAR(minutesLeft(), 90 + 20 / 60.0, 0.01) << "a clock that is turned back gives no more of it";

  // An expiry a year away, as a clock that was ahead would store, is cut to the 90 minutes at the
  // next step.
  Game.Player().UnlimitedFuelExpires = Game.Player().UnlimitedFuelExpires.AddDays(365);
  Wait(0);
  EXPECT_NEAR(minutesLeft(), 90, 0.01) << "nor does one that was ahead";
}

TEST_F(Fuel, IsSoldWithoutLimitAgainInItsLastMinutes) {
  EXPECT_TRUE(UnlimitedFuelManager::IsForSale());
  UnlimitedFuelManager::Apply();
  EXPECT_FALSE(UnlimitedFuelManager::IsForSale());
  // Half of the hour is over, and with 30 minutes left the renewal opens.
  Wait(30 * 60);
  EXPECT_TRUE(UnlimitedFuelManager::IsForSale());
}

TEST_F(Fuel, IsUnlimitedByTheServersClockOnceThatIsKnown) {
  Game.TellServerTime(DateTime(2026, 6, 1));
  UnlimitedFuelManager::Apply();
  // The device goes back a day, but the remaining time is measured by the server's time and stays
  // near 60 minutes.
  Wait(-86400);
  EXPECT_NEAR(UnlimitedFuelManager::TimeRemaining().TotalMinutes(), 60, 1);
  // By the server two hours have passed, more than the hour that was bought.
  Game.TellServerTime(DateTime(2026, 6, 1, 2));
  EXPECT_FALSE(UnlimitedFuelManager::IsActive());
}

}  // namespace
