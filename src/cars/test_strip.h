// Runs one car down the strip off-line, again and again, set up in different ways: what grades cars, matches
// drivers to them and finds an opponent of the right speed.
//
//   TestStrip strip(car);
//   strip.SetUp(upgrades);
//   float ideal = strip.Drive();
//   float driven = strip.Drive(driver);
#pragma once

#include "cars/car_physics_setup_creator.h"
#include "cars/physics/car_physics.h"

struct AIDriverData;

class TestStrip {
 public:
  static constexpr float kNever = 1000;  // seconds, of a car that can't cover the distance

  explicit TestStrip(const CarInfo& car) : mCreator(car, Car) {}  // the record must outlive this

  // With the best change speeds, for races over this distance.
  void SetUp(const CarUpgradeSetup& setup = {}, float distance = PhysicsConstants::QUARTER_MILE_DISTANCE);
  // Seconds of an ideal run: launched at the car's own best RPM or another one, and changed up in time.
  float Drive();
  float DriveFrom(float launchRPM);
  // Seconds of the luckiest run of a driver, whose revs are up and down when the race starts.
  float Drive(const AIDriverData& driver);

  // For who drives the car himself, step by step.
  bool HasArrived() const { return Car.DistanceTravelled >= mDistance; }
  float Time() const;

  CarPhysics Car;

 private:
  CarPhysicsSetupCreator mCreator;
  float mDistance = PhysicsConstants::QUARTER_MILE_DISTANCE;
};
