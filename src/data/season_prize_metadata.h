// One prize of the catalogue from which seasons give.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

struct SeasonPrizeMetadata {
  CLASS_ENUM(ePrizeType, Car, LicensePlate, Gold, Cash)

  int ID = -1;
  ePrizeType Type = ePrizeType::Cash;
  std::string Data;              // the car's key, or the amount
  bool AwardedCarIsPro = false;  // comes with upgrades, in the livery of the season
  std::vector<std::string> AssetBundleIds;

  bool GetPrizeDataAsInt(int& intVal) const;  // false for anything but digits

  RECORD(ID, Type, Data, AwardedCarIsPro, AssetBundleIds)
};

struct SeasonPrizesMetadata {
  std::vector<SeasonPrizeMetadata> Prizes;
  RECORD(Prizes)
};
