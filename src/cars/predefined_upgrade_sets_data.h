// A set of upgrades whose performance index is known, so that opponents can be made as fast as an event wants
// them.
#pragma once

#include <string>

#include "engine/base/reflect.h"

class CarInfo;
struct CarUpgradeSetup;

struct PredefinedUpgradeSetsData {
  int PPIndex = 0;
  std::string UpgradeData;  // two words of eight hexadecimal digits: a level in each byte

  RECORD(PPIndex, UpgradeData)

  void SetFromUpgradeSetup(int ppIndex, const CarUpgradeSetup& setup);
  void FillUpgradeSetup(const CarInfo& car,
                        CarUpgradeSetup& setup) const;  // an empty one when the text is malformed

  // The set that comes nearest below the target; an empty one when there is none.
  static CarUpgradeSetup InitialiseFromPPIndex(const CarInfo& car, int targetPP, int& closestPP);
  // The nearest in either direction.
  static CarUpgradeSetup InitialiseFromRequestedPPIndex(const CarInfo& car, int basePerformanceIndex,
                                                        int targetPP, int& closestPP);
};
