/*
 * Runs the car over the distance once for each firing speed from 0 to 95 in steps of 5, and keeps
 * the speed with the best time.
 */
#include "cars/spare/optimal_nitrous_calculator.h"

#include <cmath>

#include "cars/physics/car_physics.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"

void OptimalNitrousCalculator::CalculateOptimalNitrousUsage() {
  constexpr float kNever = 999.9f;  // seconds
  OptimalNitrousUsageMPH = 50;
  float bestTime = kNever;
  BaseRunCarPhysicsInTightLoop run(mCar);
  run.startRevRPM = 2500;
  for (float speed = 0; speed < 100; speed += 5) {
    run.nitrousUseMPH = std::nextafter(speed, -1.0f);  // the run fires above its speed; here, at it
    run.StartTightLoopRun();
    run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
    const float time = mCar.SpeedMileStoneTimer.QuarterMileTime();
    // A run without a time is skipped, and on a tie the lower speed stays. If no run counts, the
    // answer remains 50.
    if (time <= 0 || time >= bestTime) continue;
    bestTime = time;
    OptimalNitrousUsageMPH = speed;
  }
}
