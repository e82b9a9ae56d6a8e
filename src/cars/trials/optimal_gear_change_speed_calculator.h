// Finds the speed at which each gear change gives more torque at the wheels, and hands it to the gearbox.
#pragma once

#include "cars/physics/car_gear_change_light_ranges_data.h"

class CarPhysics;

// For a car whose physics has been set up.
struct OptimalGearChangeSpeedCalculator {
  static void CalculateGearChangeSpeeds(CarPhysics& car);
  // Those of a poor driver, who changes up too early: four times the band of a good change before the best
  // moment.
  static void CalculateBadGearChangeSpeeds(CarPhysics& car, const CarGearChangeLightRangesData& gearLights);
};
