// Drives a car down the test strip by its gear lights, with the mistakes that he is told to make.
//
//   strip.SetUp(upgrades);
//   float lost = StripDriver{.LaunchOff = 400}.Drive(strip).Time - StripDriver().Drive(strip).Time;
#pragma once

#include <functional>
#include <vector>

#include "cars/car_rules.h"

class CarPhysics;
class TestStrip;

struct StripDriver {
  struct Run {
    float Time = 0;               // seconds
    std::vector<float> Changes;   // when, in seconds after the start; without the launch
    float ShortestLight = 0;      // seconds for which the light of the hardest change was perfect
    float RevsStoodStillFor = 0;  // seconds after the launch
  };

  float LaunchOff = 0;  // revs
  // Seconds after the middle of the light; asked in each gear.
  std::function<float()> ChangeOff = [] { return 0.0f; };
  std::function<bool(const CarPhysics&)> Nitrous = [](const CarPhysics&) { return false; };

  Run Drive(TestStrip& strip,
            const CarGearChangeLightRangesData& lights = CarRules::Current().CarGearLightData) const;
};
