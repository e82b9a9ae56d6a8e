/*
 * Prepares a car once and then times it in repeated runs, by an ideal driver or an AI one. SetUp
 * must come first: it fixes the distance, fits the upgrades and works out the change speeds. Each
 * run resets the car and leaves its result in the car's timer, from which Time reads it.
 */
#include "cars/test_strip.h"

#include "cars/physics/ai_player.h"
#include "cars/trials/ai_run_car_physics_in_tight_loop.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"

void TestStrip::SetUp(const CarUpgradeSetup& setup, float distance) {
  mDistance = distance;
  mCreator.InitialiseCarPhysics(setup);
  mCreator.ApplyCarUpgrades(setup);
  // Comes last, because the speeds depend on the torque and gearing of the upgraded car.
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(Car);
}

float TestStrip::Time() const {
  const SpeedMileStoneTimer& timer = Car.SpeedMileStoneTimer;
  // Anything longer than a quarter mile is judged by its half-mile time, even a strip of five
  // miles.
  const float time =
      mDistance > PhysicsConstants::QUARTER_MILE_DISTANCE ? timer.HalfMileTime() : timer.QuarterMileTime();
  return time > 0 ? time : kNever;
}

float TestStrip::Drive() {
  return DriveFrom(Car.OptimalLaunchRPM);
}

float TestStrip::DriveFrom(float launchRPM) {
  BaseRunCarPhysicsInTightLoop run(Car);
  run.distanceOfTest = mDistance;
  run.startRevRPM = launchRPM;
  run.nitrousUseMPH = 60;
  run.StartTightLoopRun();
  run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
  return Time();
}

float TestStrip::Drive(const AIDriverData& driver) {
  AIPlayer player(Car);
  player.SetupData = driver;
  AIRunCarPhysicsInTightLoop run(Car, player);
  run.distanceOfTest = mDistance;
  float best = kNever;
  // Tries eight lengths of revving, from kFramesToRev to 21 steps more, so that the start catches
  // the revs at different points. A run that fails counts as kNever and can't win.
  for (int luck = 0; luck < 8; luck++) {
    run.StartTightLoopRun();
    run.RevUpPhase(AIRunCarPhysicsInTightLoop::kFramesToRev + 3 * luck);
    run.Execute();
    best = std::fmin(best, Time());
  }
  return best;
}
