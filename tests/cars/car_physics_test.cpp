/*
 * Steps a car through launches, shifts, nitrous and wheel spin and compares the physics with
 * worked figures. Most tests go through ReadyCar: Step sets the driver's inputs and runs the
 * physics once per step of 0.02 s, and Launch revs in neutral, starts the race and shifts into
 * first gear. Others write straight into the shared CarPhysics and then call one part of it, so
 * that the rest of a step can't overwrite the values they planted. The last tests hand the same
 * physics to a BaseRunCarPhysicsInTightLoop, which needs its distance and speeds set before
 * StartTightLoopRun.
 */
#include "cars/physics/car_physics.h"

#include <gtest/gtest.h>

#include <limits>

#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "test_cars.h"

TEST(InGameCurve, IsHeldAboveItsEndAndGoesOnBelowItsStart) {
  InGameWheelSpinVsTyreGripCurve curve;
  // The line is y = 10 + x over x from 0 to 99, and normalised 1 stands for x = 99. So 0.5 reads x
  // = 49.5 and gives 59.5, while -0.1 carries on down the slope to x = -9.9 and gives 0.1.
  curve.SetFromAnimationCurve(Curve::Linear(0, 10, 99, 109), 1);  // one more for each sample
  EXPECT_NEAR(curve.EvaluateYValueAtNormalisedXValue(0.5f), 59.5f, 1e-3f);
  EXPECT_NEAR(curve.EvaluateYValueAtNormalisedXValue(1), 109, 1e-3f);
  EXPECT_NEAR(curve.EvaluateYValueAtNormalisedXValue(3), 109, 1e-2f);
  EXPECT_NEAR(curve.EvaluateYValueAtNormalisedXValue(-0.1f), 10 - 9.9f, 1e-3f);
  curve.EvaluateYValueAtNormalisedXValue(
      std::numeric_limits<float>::infinity());  // reads nothing beyond the table
  curve.EvaluateYValueAtNormalisedXValue(std::numeric_limits<float>::quiet_NaN());
}

TEST(CarPhysics, StaysWhereItIsUntilTheRaceStarts) {
  ReadyCar car;
  car.Step({});
  // Twenty steps are twice what a shift takes, so a shift that was merely delayed would show here.
  car.Step(kShiftUp, 20);
  EXPECT_EQ(car.Physics.GearBox.CurrentGear, 0);
  EXPECT_EQ(car.Physics.DistanceTravelled, 0);
  EXPECT_EQ(car.Physics.SpeedMileStoneTimer.CurrentTime(), 0);

  car.Physics.RaceStartedEventHandler();
  car.Step(kFullThrottle, 5);
  EXPECT_EQ(car.Physics.SpeedMileStoneTimer.CurrentTime(), 0) << "the clock waits for the first gear";
  // The step that engages first gear also counts on the clock, which therefore reads one StepTime
  // and not 0.
  car.Step(kShiftUp);
  EXPECT_EQ(car.Physics.GearBox.CurrentGear, 1);
  EXPECT_EQ(car.Physics.SpeedMileStoneTimer.CurrentTime(), CarPhysics::StepTime);
}

TEST(CarPhysics, AShiftTakesTenStepsAndRefusesOthersMeanwhile) {
  ReadyCar car;
  car.Launch(4700);
  // The shift into first must be over before the next is asked for, or it would be refused.
  car.Step(kFullThrottle, 100);
  car.Step(kShiftUp);  // counts as the first of the ten
  EXPECT_EQ(car.Physics.GearBox.CurrentGear, 2);
  // Steps two to nine of the shift. Both buttons are held, yet neither moves the gear; the tenth
  // step below closes the clutch.
  car.Step({.Throttle = 1, .GearChangeUp = true, .GearChangeDown = true}, 8);
  EXPECT_EQ(car.Physics.GearBox.CurrentGear, 2);
  EXPECT_TRUE(car.Physics.GearBox.IsGearShifting());
  car.Step(kFullThrottle);
  EXPECT_EQ(car.Physics.GearBox.Clutch, 1);

  car.Step({.Throttle = 1, .GearChangeUp = true, .GearChangeDown = true});
  EXPECT_EQ(car.Physics.GearBox.CurrentGear, 1) << "down comes first";
  car.Step(kFullThrottle, 10);
  EXPECT_FALSE(car.Physics.GearBox.GearShiftDown()) << "never back to neutral";
}

TEST(Engine, RevsFreelyInNeutralAndBouncesOffTheLimiter) {
  ReadyCar car;
  Engine& engine = car.Physics.Engine;
  car.Step(kFullThrottle);
  // In neutral the revs climb 4000 * 1.5 * 0.02 = 120 RPM per step at full throttle, from 1000 to
  // 1120.
  EXPECT_FLOAT_EQ(engine.CurrentRPM, 1000 + 4000 * 1.5f * 0.02f);
  // From 1120 to the red line at 6600 takes 46 steps of 120, so after 60 the engine is at the
  // limiter and the loop below sees it bounce.
  car.Step(kFullThrottle, 60);
  float lowest = engine.RedLineRPM;
  for (int i = 0; i < 20; i++) {
    car.Step(kFullThrottle);
    lowest = std::min(lowest, engine.CurrentRPM);
    EXPECT_LE(engine.CurrentRPM, engine.RedLineRPM);
  }
  EXPECT_LT(lowest, engine.RedLineRPM);
  engine.CurrentRPM = engine.RedLineRPM;
  car.Step({});
  // With the throttle closed the factor 1.5 is gone and a step takes off 80 RPM. The 200 steps
  // below are more than the 69 still needed to reach idle, so they also show that the revs stop
  // there.
  EXPECT_FLOAT_EQ(engine.CurrentRPM, 6600 - 4000 * 0.02f);
  car.Step({}, 200);
  EXPECT_EQ(engine.CurrentRPM, engine.IdleRPM);
}

TEST(Engine, IsBrakedWhenTheRoadDrivesItPastTheRedLine) {
  ReadyCar car;
  car.Launch(4700);
  CarPhysics& physics = car.Physics;
  // Gives the car the road speed at which the wheels would turn the engine at the red line plus
  // `over`, then asks the engine alone. No step is run, so the clutch stays as the test left it.
  const auto acceleration = [&](float over) {
    const float wheel = (physics.Engine.RedLineRPM + over) / physics.GearBox.CombinedGearRatio();
    physics.SpeedMS = PhysicsConstants::WheelLinearSpeedFromRPM(physics.TireData.WheelRadius, wheel);
    return physics.Engine.CalculateAcceleration();
  };
  const auto peak = static_cast<float>(physics.Engine.CalculatePeakHorsePower());
  EXPECT_EQ(acceleration(40), 0);
  EXPECT_FALSE(physics.Engine.BustingTheEngine) << "the clutch is still closing";
  // Closed by hand: while the clutch is still closing, running past the red line gives neither
  // drive nor braking.
  physics.GearBox.Clutch = 1;
  // The braking grows with the excess: 300 RPM over gives 300 / 1200 of the peak horsepower, 600
  // over gives half of it.
  EXPECT_NEAR(acceleration(300), -0.25f * peak, 0.01f);
  EXPECT_EQ(acceleration(600), -0.5f * peak);
  EXPECT_TRUE(physics.Engine.BustingTheEngine);
}

TEST(Engine, ABottleBurnsOutUnlessItIsContinuous) {
  CarInfo info = TestCar();
  for (const bool continuous : {false, true}) {
    info.BaseNitrousData.IsContinuous = continuous;
    ReadyCar car(info);
    car.Launch(4700);
    // The button is held for this one step. Ten steps later a bottle is still burning by itself,
    // while a continuous supply has stopped with the button.
    car.Step({.Throttle = 1, .Nitrous = true});
    EXPECT_TRUE(car.Physics.IsUsingNitrous);
    car.Step(kFullThrottle, 10);
    EXPECT_EQ(car.Physics.IsUsingNitrous, !continuous);
    // That makes 81 steps since it was fired, and the bottle's 1.5 seconds last 75.
    car.Step(kFullThrottle, 70);
    EXPECT_EQ(car.Physics.NitrousAvailable, continuous);
    EXPECT_TRUE(car.Physics.HasUsedNitrous);
  }
}

TEST(Wheels, SpinWhenTheForceIsBeyondTheirGrip) {
  ReadyCar car;
  car.Launch(4700);
  CarPhysics& physics = car.Physics;
  physics.TireData.TireGripMax = 4000;
  physics.GearBox.CurrentGear = 3;
  // Planted by hand, and the wheels are updated alone, because a whole step would work out the
  // engine force afresh. The figures agree with a grip of 4000 for each driven wheel: two hold
  // 8000, and 12000 / 8000 - 1 is 0.5; four hold 16000 and don't spin.
  physics.Engine.EngineForce = 12000;
  physics.Wheels.OrderedUpdate();
  EXPECT_FLOAT_EQ(physics.Wheels.WheelSpin, 0.5f);
  // The grip curve falls from 1 to 0.7 as spin goes from 0 to 1, so half spin leaves about 0.85.
  EXPECT_LT(physics.Wheels.EvaluateTyreGripFractionAtWheelSpin(), 0.9f);
  physics.TireData.FrontAxleDriven = true;
  physics.Wheels.OrderedUpdate();
  EXPECT_EQ(physics.Wheels.WheelSpin, 0);
  physics.TireData.FrontAxleDriven = physics.TireData.RearAxleDriven = false;
  car.Step(kFullThrottle);
  EXPECT_EQ(physics.DriveForceMagnitude, 0);
}

TEST(Wheels, ALaunchAtTheWrongRPMSpinsThemUntilFirstGearIsOutrun) {
  CarInfo info = TestCar();
  // Enough grip that the spin compared below comes from the launch and not from the engine force.
  info.BaseTyreData.TireGripMax = 9000;
  // The extra spin is 0 up to 5000 RPM and rises to 2 at 7000, so 4700 launches cleanly and 6500
  // doesn't.
  info.BaseTyreData.RPMVsExtraWheelSpinCurve = Curve({{1000, 0, 0, 0}, {5000, 0, 0, 0}, {7000, 2, 0, 0}});
  ReadyCar good(info), bad(info);
  good.Launch(4700);
  bad.Launch(6500);
  bad.Step(kFullThrottle);
  EXPECT_GT(bad.Physics.Wheels.WheelSpin, good.Physics.Wheels.WheelSpin + 0.3f);
  EXPECT_TRUE(bad.Physics.HasHadWheelSpinStart);
  // Changing up doesn't end the launch spin by itself; the road speed has to pass what first gear
  // can reach.
  bad.Physics.GearBox.CurrentGear = 2;
  bad.Step(kFullThrottle);
  EXPECT_GT(bad.Physics.Wheels.WheelSpin, 0.3f);
  // First gear ends at 6600 / (3.6 * 3.44) = 533 wheel RPM, about 17.8 m/s on a radius of 0.3186
  // m, so 30 m/s is well beyond it.
  bad.Physics.SpeedMS = bad.Physics.Velocity = 30;
  bad.Step(kFullThrottle);
  EXPECT_EQ(bad.Physics.Wheels.WheelSpin, 0);
}

TEST(SpeedMileStoneTimer, LooksBackWithinTheStep) {
  ReadyCar car;
  CarPhysics& physics = car.Physics;
  SpeedMileStoneTimer& timer = physics.SpeedMileStoneTimer;
  physics.SpeedMS = 100;
  timer.OrderedUpdate();
  EXPECT_EQ(timer.TimeToReachMilestone()[0], -1) << "the clock doesn't run yet";
  timer.Begin();
  // With the factor 2.236, 60 mph is about 26.83 m/s. The step gained 0.5 m/s and ended 0.17
  // beyond the mark, so a third of the step, 0.0067 s, is taken off the clock's 0.02 s.
  physics.PreviousFrameSpeedMS = 26.5f;
  physics.SpeedMS = 27;
  timer.OrderedUpdate();
  EXPECT_NEAR(timer.TimeToReachMilestone()[0], 0.02f - 0.0067f, 1e-4f);

  physics.SpeedMS = 50;  // beyond 100 mph
  // Half a metre past the quarter mile of 402.325 m, which at 50 m/s is 0.01 s ago. The clock
  // stands at 0.04 s after two steps.
  physics.DistanceTravelled = 402.825f;
  timer.OrderedUpdate();
  EXPECT_NEAR(timer.QuarterMileTime(), 0.04f - 0.01f, 1e-5f);
  EXPECT_NEAR(timer.SpeedAtQuarter(), 111.8f, 1e-3f);
  EXPECT_EQ(timer.HalfMileTime(), -1);

  // The second of two speeds that one step passed is found when the car may no longer be gaining.
  timer.Reset();
  timer.Begin();
  physics.PreviousFrameSpeedMS = 20;
  timer.OrderedUpdate();
  // Without a gain in speed there is nothing to look back over, so the second mark gets the
  // clock's full 0.04 s.
  physics.PreviousFrameSpeedMS = physics.SpeedMS;
  timer.OrderedUpdate();
  EXPECT_FLOAT_EQ(timer.TimeToReachMilestone()[1], 0.04f);
}

TEST(SpeedMileStoneTimer, IsFilledInFromAFinishThatWasWorkedOut) {
  ReadyCar car;
  CarPhysics& physics = car.Physics;
  physics.SpeedMileStoneTimer.Begin();
  // Ten metres remain. The last step gained 0.1 m/s in 0.02 s, which is 5 m/s². Solving 50t +
  // 2.5t² = 10 gives 0.198 s, and 50.99 m/s at the line is 114.01 mph.
  physics.DistanceTravelled = 392.325f;
  physics.SpeedMS = 50;
  physics.PreviousFrameSpeedMS = 49.9f;
  float speed;
  const float time = CarPhysicsCalculations::ExtrapolateApproximateFinishTime(physics, false, speed);
  EXPECT_NEAR(time, 0.198f, 1e-3f);
  EXPECT_NEAR(speed, 114.01f, 0.01f);

  // About 56 mph, below both marks. A finish at 99 mph passes 60 but not 100, so the second time
  // stays at -1 until the finish is 101.
  physics.SpeedMS = 25;
  physics.SpeedMileStoneTimer.SetExtrapolatedFinish(2, 99);
  EXPECT_GT(physics.SpeedMileStoneTimer.TimeToReachMilestone()[0], 0);
  EXPECT_EQ(physics.SpeedMileStoneTimer.TimeToReachMilestone()[1], -1);
  physics.SpeedMileStoneTimer.SetExtrapolatedFinish(2, 101);
  EXPECT_GT(physics.SpeedMileStoneTimer.TimeToReachMilestone()[1], 1);
  EXPECT_LT(physics.SpeedMileStoneTimer.TimeToReachMilestone()[1], 2);
}

TEST(OptimalGearChangeSpeeds, AreWhereTheNextGearPullsBetter) {
  ReadyCar car;
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car.Physics);
  const GearBox& gearBox = car.Physics.GearBox;
  const std::vector<float>& speeds = gearBox.CalculatedOptimalGearChangeMPHArray();
  ASSERT_EQ(speeds.size(), 5u);
  EXPECT_EQ(speeds[4], 135) << "nothing to change into";
  // Torque at the wheels: the engine's torque at the revs this speed needs in that gear, times the
  // whole ratio. The speed is best for changing up where two neighbouring gears give the same.
  const auto torque = [&](int gear, float mph) {
    const float wheel =
        PhysicsConstants::WheelRPMFromLinearSpeed(0.3186f, mph * PhysicsConstants::MPH_TO_METRES_SEC);
    const float ratio = gearBox.GearRatio(gear) * gearBox.GearRatioFinal();
    return car.Physics.Engine.TorqueCurve.EvaluateYValueAtNormalisedXValue(
               car.Physics.Engine.GetNormlisedRPM(wheel * ratio)) *
           ratio;
  };
  for (int gear = 1; gear < 5; gear++) {
    const float speed = speeds[static_cast<size_t>(gear) - 1];
    const float redLine = PhysicsConstants::METRES_SEC_TO_MPH *
                          CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
                              6600, gearBox.GearRatio(gear) * gearBox.GearRatioFinal(), 0.3186f);
    EXPECT_LT(speed, redLine);
    // Close to the red line the revs may force the change before the two gears are equal, so the
    // crossover is checked further down. There the next gear must pull at least as well, within
    // 0.1 per cent, and worse at a speed 3 per cent lower.
    if (speed < redLine * 0.99f) {
      EXPECT_GT(torque(gear + 1, speed), torque(gear, speed) * 0.999f);
      EXPECT_LT(torque(gear + 1, speed * 0.97f), torque(gear, speed * 0.97f));
    }
  }
}

TEST(OffLineRun, GivesUpOnACarThatCannotCoverTheDistance) {
  CarInfo info = TestCar();
  info.BaseGearBoxData.DebugChangeGearAtMPH = {500, 500};  // first gear for ever
  // With this ratio the red line is reached at about 1.6 m/s, so 100 km would take over 17 hours.
  // Without a way to give up, kNoLimit would keep the loop going that long.
  info.BaseGearBoxData.GearRatios[0] = 40;
  ReadyCar car(info);
  BaseRunCarPhysicsInTightLoop run(car.Physics);
  run.distanceOfTest = 100000;
  run.StartTightLoopRun();
  EXPECT_FALSE(run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit));
  EXPECT_TRUE(run.HasGivenUp());
}

// Replays, opponents and prices hang on the last bit of a run. When this fails, stored replays no longer end
// as they were driven.
TEST(OffLineRun, EndsInTheSamePlaceToTheLastBit) {
  ReadyCar car;
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car.Physics);
  BaseRunCarPhysicsInTightLoop run(car.Physics);
  run.distanceOfTest = PhysicsConstants::QUARTER_MILE_DISTANCE;
  run.startRevRPM = 4700;
  run.nitrousUseMPH = 60;
  run.StartTightLoopRun();
  // A run can be cut into pieces: this one stops unfinished after 100 steps and the next call
  // carries on from there. Steps() covers both, as 681 steps are 13.62 s.
  EXPECT_FALSE(run.Execute(100));
  EXPECT_TRUE(run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit));
  EXPECT_EQ(run.Steps(), 681);
  // Compared exactly on purpose. Even regrouping a floating-point sum in the physics can change
  // the last bit and fail here.
  EXPECT_EQ(car.Physics.SpeedMileStoneTimer.QuarterMileTime(), 13.59277f);
  EXPECT_EQ(car.Physics.SpeedMileStoneTimer.SpeedAtQuarter(), 110.6711f);
}
