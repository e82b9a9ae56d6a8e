/*
 * Times one prepared car over a distance that is named with each run, so the same setup can serve
 * for several lengths. SetUp has to be called first, as the drives rely on its launch RPM and
 * change speeds. Each drive resets the car, runs it to the end and reads the time from the car's
 * timer.
 */
#include "cars/trials/test_strip.h"

#include "cars/physics/ai_player.h"
#include "cars/trials/ai_run_car_physics_in_tight_loop.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"

void TestStrip::SetUp(const CarUpgradeSetup& setup) {
  mCreator.InitialiseCarPhysics(setup);
  mCreator.ApplyCarUpgrades(setup);
  // Needs the upgrades in place, since it compares the torque of the finished engine and gearbox.
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(Car);
}

float TestStrip::TimeOver(float distance) const {
  const SpeedMileStoneTimer& timer = Car.SpeedMileStoneTimer;
  // Only two times are told apart: a distance above a quarter mile gives the half-mile time, any
  // other the quarter-mile time.
  const float time =
      distance > PhysicsConstants::QUARTER_MILE_DISTANCE ? timer.HalfMileTime() : timer.QuarterMileTime();
  return time > 0 ? time : kNever;
}

float TestStrip::Drive(float distance) {
  return DriveFrom(Car.OptimalLaunchRPM, distance);
}

float TestStrip::DriveFrom(float launchRPM, float distance) {
  BaseRunCarPhysicsInTightLoop run(Car);
  run.distanceOfTest = distance;
  run.startRevRPM = launchRPM;
  run.nitrousUseMPH = 60;
  run.StartTightLoopRun();
  // The result can be ignored, because a run that fell short leaves no positive time and TimeOver
  // then gives kNever.
  run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
  return TimeOver(distance);
}

float TestStrip::Drive(const AIDriverData& driver, float distance) {
  AIPlayer player(Car);
  player.SetupData = driver;
  AIRunCarPhysicsInTightLoop run(Car, player);
  run.distanceOfTest = distance;
  float best = kNever;
  // The revving lasts three steps longer in each try, from 0 to 21 extra, and the fastest of the
  // eight runs counts.
  for (int luck = 0; luck < 8; luck++) {
    run.StartTightLoopRun();
    run.RevUpPhase(AIRunCarPhysicsInTightLoop::kFramesToRev + 3 * luck);
    run.Execute();
    best = std::fmin(best, TimeOver(distance));
  }
  return best;
}
