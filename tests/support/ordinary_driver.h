// Drives a car down the strip by its lights, with the mistakes that he is told to make.
#pragma once

#include <functional>

#include "race/race_results_data.h"

class CarPhysics;
class Random;
class TestStrip;

struct StripDriver {
  float LaunchOff = 0;  // revs
  // Seconds after the middle of the light; asked in each gear.
  std::function<float()> ChangeOff = [] { return 0.0f; };
  std::function<bool(const CarPhysics&)> Nitrous = [](const CarPhysics&) { return false; };

  RaceResultsData Drive(TestStrip& strip, float distance);

  float LastChange = 0;  // seconds after the start, in the last run
};

// As most players do: he launches some hundred revs off, changes up a little early or late, and fires his nitrous
// somewhere in second gear.
StripDriver OrdinaryDriver(Random& luck);
