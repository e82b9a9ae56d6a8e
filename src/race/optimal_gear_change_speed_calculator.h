// Finds the speed at which each gear change gives more torque at the wheels, and hands it to the gearbox.
#pragma once

class CarPhysics;

struct OptimalGearChangeSpeedCalculator {
  static void CalculateGearChangeSpeeds(CarPhysics& car);  // of a car whose physics has been set up
};
