// What a car's record says of its gearbox.
#pragma once

#include <vector>

#include "engine/base/reflect.h"

struct GearBoxData {
  std::vector<float> GearRatios{3.82f, 2.2f, 1.52f, 1.22f, 1.02f, 0.84f};
  std::vector<float> DebugChangeGearAtMPH = std::vector<float>(5);  // when to leave each gear
  float FinalGearRatio = 3.44f;
  float RPMToShiftAutomatic = 6500.0f;
  float ClutchDelay = 0.2f;  // seconds that a shift takes
  float ClutchDelayFirstGear = 0.1f;

  RECORD(GearRatios, DebugChangeGearAtMPH, FinalGearRatio, RPMToShiftAutomatic, ClutchDelay,
         ClutchDelayFirstGear)
};
