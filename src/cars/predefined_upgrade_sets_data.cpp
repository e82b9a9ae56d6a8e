/*
 * Turns the fitted levels of a set-up into sixteen hexadecimal digits and back, and picks from a
 * car's list the set whose index suits a target. Writing and reading walk the same table of pairs,
 * so its order is the stored format: moving an entry changes the meaning of texts already saved.
 * Both searches go through Closest and differ only in how they measure distance. The winner's text
 * is then decoded into the set-up that is returned, and its index goes out through closestPP.
 */
#include "cars/predefined_upgrade_sets_data.h"

#include <charconv>
#include <cstdlib>

#include "cars/car_info.h"
#include "cars/car_upgrade_setup.h"

// Which level stands in which pair of digits, from the left.
static constexpr eUpgradeType kPairs[8] = {
    eUpgradeType::NITROUS, eUpgradeType::INTAKE, eUpgradeType::ENGINE, eUpgradeType::BODY,
    eUpgradeType::NOT_SET, eUpgradeType::TYRES,  eUpgradeType::TURBO,  eUpgradeType::TRANSMISSION};

void PredefinedUpgradeSetsData::SetFromUpgradeSetup(int ppIndex, const CarUpgradeSetup& setup) {
  PPIndex = ppIndex;
  UpgradeData.clear();
  for (const eUpgradeType type : kPairs) {
    // NOT_SET has no status to ask for, so its pair is written as 00. The mask keeps a level to
    // two digits: 5 becomes 05, 18 becomes 12.
    const int level = type == eUpgradeType::NOT_SET ? 0 : setup.StatusOf(type).levelFitted & 0xff;
    UpgradeData += "0123456789ABCDEF"[level >> 4];
    UpgradeData += "0123456789ABCDEF"[level & 15];
  }
}

void PredefinedUpgradeSetsData::FillUpgradeSetup(const CarInfo& car, CarUpgradeSetup& setup) const {
  // Emptied first, and replaced only after the last pair has been read, so a malformed text never
  // leaves a half-filled set-up.
  setup = CarUpgradeSetup::NullCarSetup();
  CarUpgradeSetup filled;
  filled.CarDBKey = car.Key;
  if (UpgradeData.size() != 2 * std::size(kPairs)) return;
  for (size_t i = 0; i < std::size(kPairs); i++) {
    const char* digits = UpgradeData.data() + 2 * i;
    int level = 0;
    // Both digits must be used up: in 0G the reading stops after the 0, and the whole text is
    // refused.
    if (std::from_chars(digits, digits + 2, level, 16).ptr != digits + 2) return;
    if (kPairs[i] != eUpgradeType::NOT_SET) filled.StatusOf(kPairs[i]) = {level, level};
  }
  setup = std::move(filled);
}

// The set for which the distance is smallest; one with a negative distance is out of the question.
template <class Distance>
static CarUpgradeSetup Closest(const CarInfo& car, int basePP, int targetPP, int& closestPP,
                               Distance distance) {
  const PredefinedUpgradeSetsData* best = nullptr;
  // With a target below the base index nothing is searched, and closestPP becomes the base. Of two
  // sets equally far away, the earlier in the list stays.
  if (targetPP >= basePP)
    for (const PredefinedUpgradeSetsData& set : car.PredefinedUpgradeSets)
      if (distance(set) >= 0 && (!best || distance(set) < distance(*best))) best = &set;
  closestPP = best ? best->PPIndex : basePP;
  CarUpgradeSetup setup;
  if (best) best->FillUpgradeSetup(car, setup);
  return setup;
}

CarUpgradeSetup PredefinedUpgradeSetsData::InitialiseFromPPIndex(const CarInfo& car, int targetPP,
                                                                 int& closestPP) {
  return Closest(car, car.BasePerformanceIndex, targetPP, closestPP,
                 [targetPP](const PredefinedUpgradeSetsData& set) {
                   // A set that equals the target is out, too: for 300, sets of 280 and 300 give
                   // 20 and -1, so 280 wins.
                   return set.PPIndex < targetPP ? targetPP - set.PPIndex : -1;
                 });
}

CarUpgradeSetup PredefinedUpgradeSetsData::InitialiseFromRequestedPPIndex(const CarInfo& car,
                                                                          int basePerformanceIndex,
                                                                          int targetPP, int& closestPP) {
  return Closest(
      car, basePerformanceIndex, targetPP, closestPP,
      [targetPP](const PredefinedUpgradeSetsData& set) { return std::abs(set.PPIndex - targetPP); });
}
