/*
 * Checks that SlowStart reports low revs and gripping wheels after a launch at too few revs,
 * although the simulation beneath it spins the wheels and holds the revs up.
 */
#include "cars/slow_start.h"

#include <gtest/gtest.h>

#include "test_cars.h"

TEST(SlowStart, IsSeenToBogDownWhileTheSimulationSpinsTheWheels) {
  CarInfo info = TestCar();
  // A launch at 3000 RPM gets the full extra spin of 1, one at 4500 none, and one at 6000
  // something between 0 and 0.5.
  info.BaseTyreData.RPMVsExtraWheelSpinCurve = Curve({{1000, 1}, {4000, 1}, {4500, 0}, {7000, 0.5f}});
  info.BaseNitrousData.HorsePowerIncrease = 100;
  ReadyCar car(info);
  const CarPhysics& physics = car.Physics;
  car.Launch(3000);
  car.Step(kFullThrottle, 20);
  EXPECT_GT(physics.Wheels.WheelSpin, 0.5f);
  EXPECT_GT(physics.Engine.CurrentRPM, 3000);
  EXPECT_EQ(SlowStart::WheelSpin(physics), 0);
  const float lowest = SlowStart::MostRevs(physics);
  EXPECT_LT(lowest, 1500);
  car.Step(kFullThrottle, 30);
  EXPECT_GT(SlowStart::MostRevs(physics), lowest + 500) << "it gets going again";
  car.Step({.Throttle = 1, .Nitrous = true});
  EXPECT_EQ(SlowStart::WheelSpin(physics), physics.Wheels.WheelSpin) << "that tears them loose";

  car.Restart();
  car.Launch(6000);
  car.Step(kFullThrottle, 20);
  EXPECT_GT(SlowStart::MostRevs(physics), physics.Engine.CurrentRPM);
  EXPECT_GT(SlowStart::WheelSpin(physics), 0.1f);
  car.Step(kFullThrottle, 1000);
  EXPECT_EQ(physics.GearBox.CurrentGear, 1);
  EXPECT_EQ(SlowStart::WheelSpin(physics), 0) << "who never changes up is as fast as first gear allows";
}
