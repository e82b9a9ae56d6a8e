/*
 * Checks that waits follow the time that really passes and not the reading of the device's clock.
 * Pass lets time go by, while Turn just sets the clock to another reading, and after both the wait
 * clock may have moved by the passed hours alone. The second test asks the same across Read and
 * GoOnFrom, which stand for closing and reopening the game.
 */
#include "core/wait_clock.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

constexpr int kAnotherStart = -1;

class Waits : public testing::Test {
 protected:
  Waits() {
    DeviceClock::Set(DateTime(2027, 6, 1, 12));
    WaitClock::GoOnFrom({});
  }
  ~Waits() override { DeviceClock::Release(); }

  static void Pass(double hours) { DeviceClock::Advance(TimeSpan::FromHours(hours)); }
  static void Turn(double hours) { DeviceClock::Set(DeviceClock::UtcNow().AddHours(hours)); }
  double HoursGone() const { return (WaitClock::Now() - mBegan).TotalHours(); }

  const DateTime mBegan{2027, 6, 1, 12};
};

TEST_F(Waits, GoOnAsTimePassesWhoeverTurnsTheClock) {
  Pass(2);
  EXPECT_EQ(HoursGone(), 2);
  for (const double turn : {1.0, -9000.0, 9000.0}) {
    Turn(turn);
    EXPECT_EQ(HoursGone(), 2) << turn;
  }
  Pass(1);
  EXPECT_EQ(HoursGone(), 3);
}

TEST_F(Waits, GoOnWhileTheGameIsClosed) {
  const auto hoursAfter = [&](bool restartsComputer, double passed, double turned) {
    WaitClock::State state = WaitClock::Read();
    // A differing start makes the stored state look like one from before a restart.
    if (restartsComputer) state.ComputersStart = kAnotherStart;
    const DateTime before = WaitClock::Now();
    Pass(passed);
    Turn(turned);
    WaitClock::GoOnFrom(state);
    return (WaitClock::Now() - before).TotalHours();
  };
  constexpr double kMinute = 1 / 60.0;
  for (const double turned : {0.0, 50.0, -50.0})
    EXPECT_NEAR(hoursAfter(false, 3, turned), 3, kMinute) << turned;
  // After a new start only the computer's clock can tell, and it never says that time went back.
  EXPECT_NEAR(hoursAfter(true, 3, 0), 3, kMinute);
  // Three hours pass and the clock goes back by 8760, so it reads 8757 hours earlier; the answer
  // is held at 0.
  EXPECT_NEAR(hoursAfter(true, 3, -8760), 0, kMinute);
  EXPECT_NEAR(hoursAfter(true, 3, 0), 3, kMinute) << "and from then on it counts again";
}

}  // namespace
