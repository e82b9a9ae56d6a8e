// Runs that measure a car rather than grade it.
#include <gtest/gtest.h>

#include "cars/spare/editable_curves.h"
#include "cars/spare/optimal_nitrous_calculator.h"
#include "cars/spare/tight_loop_run.h"
#include "cars/test_strip.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "test_cars.h"

TEST(OffLineRuns, MeasureACarWithItsHelp) {
  CarInfo info = TestCar();
  info.EngineConsumableEngineGraphSlope = 0.05f;  // per cent
  TightLoopRun run(info);
  const float quarterMile = run.StartRun();
  TestStrip strip(info);
  strip.SetUp();
  // Exactly equal: the strip and the tight loop must step the same physics in the same way.
  EXPECT_EQ(quarterMile, strip.Drive());
  EXPECT_GT(run.tightLoopHMTime, quarterMile);
  EXPECT_LT(run.timeTo60, run.timeTo100);
  EXPECT_GT(run.maxHP, 2 * run.minHP);
  EXPECT_GT(run.topSpeed, 120);

  run.tightLoopCarSetup.engineConsumableActive = true;
  run.lastCalculatedPPIndex = 200;
  EXPECT_LT(run.StartRun(), quarterMile);
  run.ResetForNewCar();
  EXPECT_EQ(run.tightLoopQMTime, TightLoopRun::kNotMeasured);

  // Changed after the run was built, and StartRun still sees it. With no driven axle there is no
  // drive force, so the car never covers the distance.
  info.BaseTyreData.RearAxleDriven = false;
  EXPECT_EQ(run.StartRun(), TightLoopRun::kNotMeasured) << "it never arrives";
}

TEST(OffLineRuns, FindWhenToFireTheNitrous) {
  ReadyCar car;
  OptimalNitrousCalculator calculator(car.Physics);
  calculator.CalculateOptimalNitrousUsage();
  // Drives the whole distance on the shared physics with nitrous fired at the given speed and
  // returns the quarter mile time.
  const auto timeWith = [&](float speed) {
    BaseRunCarPhysicsInTightLoop run(car.Physics);
    run.startRevRPM = 2500;
    // The next float below, so that a car moving at exactly this speed is already above the
    // trigger. For 0 that is a tiny negative number.
    run.nitrousUseMPH = std::nextafter(speed, -1.0f);
    run.StartTightLoopRun();
    run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
    return car.Physics.SpeedMileStoneTimer.QuarterMileTime();
  };
  const float best = timeWith(calculator.OptimalNitrousUsageMPH);
  for (const float other : {0.0f, 30.0f, 60.0f, 95.0f}) EXPECT_LE(best, timeWith(other)) << other << " mph";
}

TEST(OffLineRuns, KnowAPoorDriver) {
  ReadyCar car;
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car.Physics);
  // A copy, taken before the second calculation puts its own speeds in place of these.
  const std::vector<float> best = car.Physics.GearBox.CalculatedOptimalGearChangeMPHArray();
  OptimalGearChangeSpeedCalculator::CalculateBadGearChangeSpeeds(car.Physics, {});
  const std::vector<float>& bad = car.Physics.GearBox.CalculatedOptimalGearChangeMPHArray();
  // The top gear is left out, as it has nothing to change into.
  for (size_t gear = 0; gear < best.size() - 1; gear++) {
    // 1200 RPM less.
    const float ratio = car.Info.BaseGearBoxData.GearRatios[gear] * car.Info.BaseGearBoxData.FinalGearRatio;
    // In first gear 1200 / (3.6 * 3.44) is 96.9 wheel RPM, or 3.23 m/s and 7.2 mph. Higher gears
    // give up more.
    const float speed = PhysicsConstants::WheelLinearSpeedFromRPM(0.3186f, 1200 / ratio) * 2.236f;
    EXPECT_NEAR(bad[gear], best[gear] - speed, 0.01f);
  }
}

TEST(EditableCurves, StartAsABell) {
  // With an odd number of evenly spaced keys one falls exactly on the middle, 3750, so the peak
  // can be compared without a tolerance.
  const Curve bell = EditableTorqueCurve::CreateApproxBellCurve(0, 7500, 300, 25);
  EXPECT_EQ(bell.Keys().size(), 25u);
  EXPECT_EQ(bell.At(3750), 300);
  EXPECT_EQ(bell.At(0), 0);
  EXPECT_EQ(bell.At(7500), 0);
  EXPECT_EQ(EditableTorqueCurve::MultiplyCurve(bell, 2).At(3750), 600);
}
