// Drives a car down the strip as most players do: he launches some hundred revs off, changes up a little early or late,
// and fires his nitrous somewhere in second gear.
#pragma once

#include "race/race_results_data.h"

class Random;
class TestStrip;

namespace OrdinaryDriver {

RaceResultsData Drive(TestStrip& strip, float distance, Random& luck);

}  // namespace OrdinaryDriver
