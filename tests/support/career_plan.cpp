/*
 * Decides the next career step from what the player owns and can pay for, from simulated run times
 * and from the chances that the caller's judge gives. Next tries the choices in a fixed order and
 * returns the first that holds, so moving a branch changes the whole career. Upgrades are rated by
 * the time they save over a quarter mile, cars by price alone. Nothing is remembered between calls
 * but the table of run times.
 */
#include "support/career_plan.h"

#include <algorithm>
#include <map>

#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "cars/physics/ai_driver_data.h"
#include "cars/test_strip.h"
#include "economy/car_purchase.h"
#include "engine/base/text.h"
#include "profile/player_profile.h"

using namespace CareerPlan;

// He tries a race with this chance of winning it, if he can choose.
static constexpr float kWorthTrying = 0.6f, kWorthTryingWithTheBest = 0.45f;

// The distance loses its fraction and the fitted levels follow as digits: car X over 402.3 with
// levels starting 1, 0, 2 gives "X 402 102...". Levels that are owned but not fitted are left out.
std::string CareerPlan::NameOf(const CarUpgradeSetup& setup, float distance) {
  std::string name = Format("{0} {1} ", setup.CarDBKey, static_cast<int>(distance));
  for (const CarUpgradeStatus& status : setup.UpgradeStatus) name += std::to_string(status.levelFitted);
  return name;
}

float CareerPlan::TimeOf(const CarUpgradeSetup& setup, float distance, const AIDriverData* driver) {
  static std::map<std::string, float> times;
  const std::string name = NameOf(setup, distance);
  // A new entry starts at 0, which means not driven yet. The reference stays good while the strip
  // runs, since a map doesn't move its entries.
  float& time = times[driver ? name + driver->AIDriverDBKey : name];
  if (time > 0) return time;
  TestStrip strip(*CarDatabase::Instance().GetCar(setup.CarDBKey));
  strip.SetUp(setup, distance);
  return time = driver ? strip.Drive(*driver) : strip.Drive();
}

// ---- Buying

const CarInfo* CareerPlan::BetterCarOf(eCarTier tier) {
  const CarInfo* best = nullptr;
  // With no car yet, -1 lets even a free one qualify. Afterwards the bar rises with each find:
  // owning one for 30000 and able to pay 50000, he passes over 25000 and 60000 and gets the one
  // for 40000.
  int toBeat = Player().CarsOwned.empty() ? -1 : Player().GetCurrentCar()->CarInfo()->BuyPrice(false);
  for (const CarInfo* car : CarDatabase::Instance().GetCarsOfTier(tier)) {
    if (!car->IsAvailableToBuyInShowroom() || CarDatabase::IsBossCar(car->Key)) continue;
    if (car->BuyPrice(false) <= toBeat) continue;
    if (CarPurchase({.Car = car}).CanBuyCar() != eBuyCarResult::SUCCESS) continue;
    best = car;
    toBeat = car->BuyPrice(false);
  }
  return best;
}

static const CarUpgradeData* NextUpgrade(eUpgradeType type) {
  // At the top level this goes one past the end, and the answer is null.
  const int level = Player().GetUpgradeLevelOwned(type) + 1;
  return level > CarUpgradeData::NUM_UPGRADE_LEVELS
             ? nullptr
             : Player().GetCurrentCar()->CarInfo()->Upgrade(type, level);
}

// Seconds. Some cars only spin their wheels with more power.
static float GainOf(const CarUpgradeData& upgrade) {
  // A copy, so trying the upgrade out doesn't touch the profile.
  const CarUpgradeSetup now = *Player().GetCurrentCarUpgradeSetup();
  CarUpgradeSetup better = now;
  const int level = Player().GetUpgradeLevelOwned(upgrade.UpgradeType) + 1;
  better.StatusOf(upgrade.UpgradeType) = {level, level};
  // Old time less new: 14.2 - 13.9 is a gain of 0.3, and a negative result means the car got
  // slower.
  return CareerPlan::TimeOf(now, PhysicsConstants::QUARTER_MILE_DISTANCE) -
         CareerPlan::TimeOf(better, PhysicsConstants::QUARTER_MILE_DISTANCE);
}

// He can do without the last level.
static bool IsFullyUpgraded() {
  for (int kind = 0; kind < CarUpgradeData::NUM_UPGRADETYPES; kind++) {
    const auto type = static_cast<eUpgradeType>(kind);
    // This also guards the next line: below the last level but one there is a next upgrade, so its
    // pointer can be followed. An upgrade that saves no time isn't counted as missing.
    const bool isAlmostThere = Player().GetUpgradeLevelOwned(type) >= CarUpgradeData::NUM_UPGRADE_LEVELS - 1;
    if (!isAlmostThere && GainOf(*NextUpgrade(type)) > 0) return false;
  }
  return true;
}

// The one that gives the most for its price, among those that he can pay for.
static const CarUpgradeData* BestUpgrade() {
  const CarUpgradeData* best = nullptr;
  // Starting from 0 with a strict comparison rules out upgrades that gain nothing or do harm.
  float bestValue = 0;
  for (int kind = 0; kind < CarUpgradeData::NUM_UPGRADETYPES; kind++) {
    const CarUpgradeData* upgrade = NextUpgrade(static_cast<eUpgradeType>(kind));
    if (!upgrade || !Player().CanBuyUpgrade(upgrade->CostInCash(), 0, CostType::CASH)) continue;
    // Seconds per unit of cash: 0.2 for 1000 beats 0.3 for 3000. The 1 avoids dividing by zero
    // when an upgrade is free.
    const float value = GainOf(*upgrade) / static_cast<float>(std::max(1, upgrade->CostInCash()));
    if (value > bestValue) {
      bestValue = value;
      best = upgrade;
    }
  }
  return best;
}

// ---- Choosing a race

static Race Weigh(const RaceEventData* event, const Judge& judge) {
  std::string reason;
  // An empty Race stands for no event, a car that isn't admitted or a judge who declines, so
  // callers look at Event first.
  return event && event->DoesMeetRestrictions(*Player().PlayerPhysicsSetup, reason) ? judge(*event) : Race();
}

static Race BestPaidRace(const BaseCarTierEvents& tier, const Judge& judge) {
  Race best;
  // Below zero, so that a race without a cash reward can still be chosen when there is nothing
  // else.
  float bestPay = -1;
  const auto consider = [&](const RaceEventData* event) {
    if (!event || event->IsCrewBattle()) return;
    if (event->IsDailyBattle() && Player().NumDailyBattleEventsAvailable() == 0) return;
    const Race other = Weigh(event, judge);
    float pay = other.Chance * static_cast<float>(event->RaceReward.GetCashReward());
    // Poor chances stay in the running but far behind: 0.5 of 10000 shrinks to 5 and loses to 0.7
    // of 100, which is 70.
    if (other.Chance < kWorthTrying) pay /= 1000;
    if (other.Event && pay > bestPay) {
      bestPay = pay;
      best = other;
    }
  };
  for (const RaceEventData* event : RaceEventQuery::GetEvents(tier.Tier)) consider(event);
  for (const RaceEventData& event : tier.RegulationRaceEvents.FirstGroup()->RaceEvents) consider(&event);
  return best;
}

// A car for the tier that has opened, and until he can pay for it whatever promises most money there or at home; else the
// crew, or what it takes to beat them.
Step CareerPlan::Next(const Judge& judge) {
  const auto eventsOf = [](eCarTier tier) -> const BaseCarTierEvents& {
    return *RaceEventDatabase::Instance().EventData()->GetTierEvents(tier);
  };
  const eCarTier own = Player().GetCurrentCar()->GetBaseCarTier();
  const auto next = static_cast<eCarTier>(static_cast<int>(own) + 1);
  // The first test keeps next within the tiers; it has to come before the lookup.
  if (own != eCarTier::TIER_5 && RaceEventQuery::IsTierUnlocked(next)) {
    if (const CarInfo* car = BetterCarOf(next)) return {.Car = car};
    // The new tier's other events are withheld from the judge, because he is still driving a car
    // of the tier below.
    const Race there = BestPaidRace(eventsOf(next), [&](const RaceEventData& event) {
      const bool isOpenToAnyTier = event.IsRegulationRace();
      return isOpenToAnyTier ? judge(event) : Race();
    });
    if (there.Event && there.Chance >= kWorthTrying) return {.Race = there};
  }
  if (const Race crew = Weigh(RaceEventQuery::GetCrewBattleEvent(eventsOf(own), false), judge); crew.Event) {
    // At a chance of 0.5 he keeps upgrading while something still helps, and enters once nothing
    // does.
    if (crew.Chance >= (IsFullyUpgraded() ? kWorthTryingWithTheBest : kWorthTrying)) return {.Race = crew};
    if (const CarUpgradeData* upgrade = BestUpgrade()) return {.Upgrade = upgrade};
    // A dearer car of the same tier is considered only after the upgrades; until then he races on
    // for the money.
    if (const CarInfo* car = IsFullyUpgraded() ? BetterCarOf(own) : nullptr) return {.Car = car};
  }
  // There is no minimum chance here, so he always has something to do if the judge accepts any
  // event at all.
  return {.Race = BestPaidRace(eventsOf(own), judge)};
}
