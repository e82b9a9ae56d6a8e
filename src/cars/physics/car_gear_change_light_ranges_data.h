// How wide the bands of the gear lights are, in RPM, for every car. The numbers below are only start values: those that
// hold stand in content/car_rules.json.
#pragma once

#include "engine/base/reflect.h"

struct CarGearChangeLightRangesData {
  bool CirclularDeviceIsActive = false;  // the race shows the round device, with its messages at the top
  float LaunchWindowLeadupRPM = 2700;
  float GoodLaunchRPMWindow = 900;
  float LaunchPerfectBandFraction = 0.5f;  // share of the good window that is perfect
  float LeadupToGearChangeWindow = 900;
  float GoodGearChangeBand = 300;
  float PerfectGearChangeBandFraction = 0.5f;

  RECORD(CirclularDeviceIsActive, LaunchWindowLeadupRPM, GoodLaunchRPMWindow, LaunchPerfectBandFraction,
         LeadupToGearChangeWindow, GoodGearChangeBand, PerfectGearChangeBandFraction)
};
