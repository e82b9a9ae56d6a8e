// What the career data says of all cars: how they are graded, and the bands of their gear lights. Whoever
// loads the career data sets it; until then the rules that the cars were built with hold.
#pragma once

#include "cars/physics/car_gear_change_light_ranges_data.h"
#include "cars/trials/car_performance_index_data.h"

struct CarRules {
  CarPerformanceIndexData CarPPData;
  CarGearChangeLightRangesData CarGearLightData;

  static CarRules& Current();
};
