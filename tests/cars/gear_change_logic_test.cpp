/*
 * Checks the shift lights, the rating of launches and gear changes and the events for RPM regions.
 * The fixture's Logic refers to the GearChangeLogic inside Car.Physics, so stepping the car and
 * calling Logic directly act on the same state. Tests either let the simulation run up to a light
 * or plant revs with RollAt and update the logic alone.
 */
#include "cars/physics/gear_change_logic.h"

#include <gtest/gtest.h>

#include "test_cars.h"

struct GearLights : testing::Test {
  GearLights() {
    Car.Info.OptimalLaunchRPM = 6000;
    Car.Info.BaseRedlineRPM = 8000;
    // ReadyCar has already built its physics from the plain test car, so the changed Info needs
    // another setup to take effect.
    Car.Restart();
  }
  void RollAt(float rpm) {  // the wheels grip
    Car.Physics.HasHadWheelSpinStart = false;
    Car.Physics.Engine.CurrentRPM = rpm;
    // Keeps wheels and engine in step through the gear ratio. The car itself isn't stepped, so the
    // planted revs are what the logic reads.
    Car.Physics.Wheels.WheelsRPM = rpm / Car.Physics.GearBox.CombinedGearRatio();
    Logic.OrderedUpdate();
  }

  ReadyCar Car;
  // Must stay below Car, since members are initialised in this order and this one refers into it.
  GearChangeLogic& Logic = Car.Physics.GearChangeLogic;
};

TEST_F(GearLights, ShowTheWindowOfTheLaunch) {
  // Neighbouring rows straddle a limit: the first light comes on between 2800 and 2900, and the
  // fourth, with a good launch, between 5500 and 5600. 6000 is the optimal launch set above.
  const struct {
    float RPM;
    int Lights;
    GearChangeRating Rating;
  } cases[] = {{2800, 0, GearChangeRating::SlowLaunch},    {2900, 1, GearChangeRating::SlowLaunch},
               {5500, 3, GearChangeRating::SlowLaunch},    {5600, 4, GearChangeRating::GoodLaunch},
               {6000, 4, GearChangeRating::PerfectLaunch}, {6500, 5, GearChangeRating::WheelspinLaunch}};
  for (const auto& launch : cases) {
    Car.Physics.ResetPhysics();
    Car.RevTo(launch.RPM);
    EXPECT_EQ(Logic.State().CalculateNumberOfActiveLights(), std::make_pair(launch.Lights, false))
        << launch.RPM;
    Car.Launch(launch.RPM);
    EXPECT_EQ(Logic.Launch, launch.Rating) << launch.RPM;
    EXPECT_EQ(Logic.NumGearChanges, 0);
  }
}

TEST_F(GearLights, RateAShiftByTheStepBefore) {
  Car.Launch(6000);
  const auto shiftAt = [&](float rpm) {
    // Lets the previous shift of ten steps finish, or the new one would be refused. The revs are
    // planted one update before the shift, which is rated by them.
    Car.Step(kFullThrottle, 12);
    Car.Physics.GearBox.CurrentGear = 2;
    RollAt(rpm);
    Car.Step(kShiftUp);
  };
  // The best shift out of second gear, 62 mph, is at this engine speed.
  const float best =
      PhysicsConstants::WheelRPMFromLinearSpeed(0.3186f, 62 * PhysicsConstants::MPH_TO_METRES_SEC) * 2.2f *
      3.44f;
  Car.Step(kFullThrottle, 12);
  Car.Step(kShiftUp);
  const int before = Logic.NumGearChanges;
  shiftAt(best);
  EXPECT_EQ(Logic.NumPerfectChanges, 1);
  Logic.GearDown();
  EXPECT_EQ(Logic.NumGearChanges, before + 1);
}

TEST_F(GearLights, StayOnOnceTheRedLineWasTouched) {
  Car.Launch(6000);
  Car.Step(kFullThrottle, 12);
  RollAt(8100);
  EXPECT_EQ(Logic.State().CalculateNumberOfActiveLights().first, 5);
  Car.Physics.Engine.CurrentRPM = 3000;
  // Far below the red line for half a second, yet the lights hold and a change up still counts as
  // late.
  for (int i = 0; i < 26; i++) Logic.OrderedUpdate();
  EXPECT_EQ(Logic.State().CalculateNumberOfActiveLights().first, 5);
  Logic.OrderedUpdate();
  Logic.GearUp(false);
  EXPECT_EQ(Logic.NumLateChanges, 1);
}

TEST_F(GearLights, AskForNoChangeRightAfterALaunchAtTheRedLine) {
  Car.Launch(8000);
  // Launching at the red line must not light the fourth lamp at once. In both gears it may come on
  // after 70 per cent of the gear's top speed.
  for (const int gear : {1, 2}) {
    while (Logic.State().CalculateNumberOfActiveLights().first < 4) Car.Step(kFullThrottle);
    EXPECT_EQ(Car.Physics.GearBox.CurrentGear, gear);
    EXPECT_GT(Car.Physics.SpeedMS, Car.Physics.TheoreticalMaxSpeedForThisGear * 0.7f) << gear;
    Car.Step(kShiftUp, 2);
  }
}

TEST_F(GearLights, FollowTheSpeedWhileTheWheelsSpinOnNitrous) {
  Car.Info.BaseNitrousData.HorsePowerIncrease = 700;
  for (const float seconds : {0.5f, 1.5f, 5.0f}) {
    Car.Info.BaseNitrousData.Duration = seconds;
    Car.Restart();
    Car.Launch(6000);
    bool hasSpun = false;
    while (!Car.Physics.GearBox.IsInTopGear()) {
      const bool isGreen = Logic.State().CalculateNumberOfActiveLights().first > 3;
      const bool isLaunched = Car.Physics.GearBox.CurrentGear > 1;
      if (isGreen && isLaunched)
        EXPECT_GT(Car.Physics.SpeedMS, Car.Physics.TheoreticalMaxSpeedForThisGear * 0.7f) << seconds;
      // Changes up as soon as the lights say so and fires nitrous from second gear on. Spinning
      // wheels raise the revs ahead of the road speed, which must not bring the lights on early.
      Car.Step({.Throttle = 1, .GearChangeUp = isGreen, .Nitrous = isLaunched});
      hasSpun = hasSpun || (isLaunched && Car.Physics.Wheels.WheelSpin > 0);
    }
    // Without any spin the checks above would prove nothing.
    EXPECT_TRUE(hasSpun) << seconds;
  }
}

struct RegionWatcher : public PlainObject {
  void OnRegion(RPMRegion region, bool racing) { Regions.push_back(region), Racing = racing; }
  std::vector<RPMRegion> Regions;
  // Starts as true, so that false afterwards shows the event passed it.
  bool Racing = true;
};

TEST_F(GearLights, TellEachRegionOnce) {
  RegionWatcher watcher;
  Logic.FireEnterRPMRegionEvent.Add(&watcher, &RegionWatcher::OnRegion);
  // Seven engine speeds give five calls, as staying within a region adds none.
  for (const float rpm : {1000.0f, 1500.0f, 3500.0f, 5500.0f, 6000.0f, 6100.0f, 7500.0f}) Car.RevTo(rpm);
  EXPECT_EQ(watcher.Regions, (std::vector{RPMRegion::NotReady, RPMRegion::NearlyReady, RPMRegion::Ready,
                                          RPMRegion::Now, RPMRegion::Late}));
  EXPECT_FALSE(watcher.Racing);
}
