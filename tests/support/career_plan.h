// What a sensible player does next in his career: which car or upgrade he buys, or which race he enters. It only
// decides; CareerPlayer carries it out by the rules, and PlayedCareer on the screens.
#pragma once

#include <functional>
#include <string>

#include "cars/car_upgrade_setup.h"
#include "race/race_event_data.h"

struct AIDriverData;
class CarUpgradeData;

namespace CareerPlan {

struct Race {
  const RaceEventData* Event = nullptr;
  float Chance = 0;  // of winning it
  float Margin = 0;  // seconds between the opponent and a perfect run
};
// One of the three; none when he is stuck.
struct Step {
  const CarInfo* Car = nullptr;
  const CarUpgradeData* Upgrade = nullptr;
  CareerPlan::Race Race;
};
// What he makes of an event that his car may enter. Without an event in the answer, he leaves it alone.
using Judge = std::function<Race(const RaceEventData&)>;

Step Next(const Judge& judge);
const CarInfo* BetterCarOf(eCarTier tier);  // the best that he can pay for; null unless it beats his own

std::string NameOf(const CarUpgradeSetup& setup, float distance);  // what a run depends on
// Seconds of a perfect run, or of this driver's luckiest.
float TimeOf(const CarUpgradeSetup& setup, float distance, const AIDriverData* driver = nullptr);

}  // namespace CareerPlan
