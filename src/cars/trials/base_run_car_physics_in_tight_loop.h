// Drives a car down the strip by itself, as fast as the processor allows: launches at a given engine speed,
// changes up at the gearbox's change speeds and fires the nitrous above a given speed. The run that grades
// every car.
#pragma once

#include "cars/physics/physics_constants.h"

class CarPhysics;

class BaseRunCarPhysicsInTightLoop {
 public:
  static constexpr int kNoLimit = -1;
  static constexpr int kTenMinutes = 30000;  // steps after which nobody arrives any more

  explicit BaseRunCarPhysicsInTightLoop(CarPhysics& car) : mCar(car) {}

  void StartTightLoopRun();
  // Goes on for so many steps; true when the car has got past the distance.
  bool Execute(int numFrames);
  // This car can't cover the distance.
  bool HasGivenUp() const { return mSteps >= kTenMinutes; }
  int Steps() const { return mSteps; }

  float startRevRPM = 0;
  float nitrousUseMPH = 0;
  bool autoFireNitrous = true;
  float distanceOfTest = PhysicsConstants::MILE_DISTANCE;

 private:
  void Step();

  CarPhysics& mCar;
  int mSteps = 0;
  bool mIsFirstFrame = false;   // the next step drives off
  bool mIsZerothFrame = false;  // the next step is the launch
};
