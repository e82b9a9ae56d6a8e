/*
 * Steps a car through a launch and a full-throttle run. StartTightLoopRun must come before
 * Execute, which may then be called repeatedly to spread a run over several frames, because the
 * step count and the launch flags last between calls.
 */
#include "cars/trials/base_run_car_physics_in_tight_loop.h"

#include "cars/physics/car_physics.h"

void BaseRunCarPhysicsInTightLoop::StartTightLoopRun() {
  mIsFirstFrame = false;
  mIsZerothFrame = true;
  mSteps = 0;
  mCar.ResetPhysics();
}

bool BaseRunCarPhysicsInTightLoop::Execute(int numFrames) {
  // The give-up limit holds even with kNoLimit. False therefore means either that this call's
  // steps are used up or that the car will not arrive; HasGivenUp tells which.
  for (int i = 0; (i < numFrames || numFrames == kNoLimit) && !HasGivenUp(); i++) {
    Step();
    mSteps++;
    if (mCar.DistanceTravelled > distanceOfTest) return true;
  }
  return false;
}

void BaseRunCarPhysicsInTightLoop::Step() {
  const GearBox& gearBox = mCar.GearBox;
  const float speed = mCar.SpeedMPH();
  if (mIsZerothFrame) mCar.Engine.AutoLauchRPM = startRevRPM;
  DriverInputs& inputs = mCar.DriverInputs;
  inputs = {};
  inputs.Throttle = 1;
  // The step after the launch engages first gear. Later, gear 1 is checked against entry 0, and
  // the test for gear 1 or higher keeps the index from going below zero.
  inputs.GearChangeUp =
      mIsFirstFrame ||
      (gearBox.CurrentGear >= 1 &&
       speed > gearBox.CalculatedOptimalGearChangeMPHArray()[static_cast<size_t>(gearBox.CurrentGear) - 1]);
  inputs.Nitrous = autoFireNitrous && speed > nitrousUseMPH;
  // The car takes its inputs here and again as the step begins.
  mCar.HandleInputs();
  mCar.RunCarPhysics();
  if (mIsZerothFrame) mCar.RaceStartedEventHandler();
  mIsFirstFrame = mIsZerothFrame;
  mIsZerothFrame = false;
}
