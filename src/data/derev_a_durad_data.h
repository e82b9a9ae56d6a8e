// Prize cars: which ones can be won piece by piece, and what it costs to complete one.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

struct WinnableCar {
  std::string CarDBKey;
  int Tier = 0;
  RECORD(CarDBKey, Tier)
};

struct PrizeDataEntry {
  int Tier = 0;                           // from 1
  int16_t NumPieces = 0;                  // that make a car of this tier
  std::vector<int> DiscountPerCardOwned;  // per cent off its price, by the pieces that the player has
  RECORD(Tier, NumPieces, DiscountPerCardOwned)
};

class DerevADuradData {
 public:
  int CarPoolSize = 3, NumberOfCarCards = 3, FuelPipsBelowFullToDiableFillTankReward = 3;
  std::vector<WinnableCar> WinnableCars;
  std::vector<PrizeDataEntry> PrizeRarityData;
  std::vector<std::string> DisallowedDerevaduradCars;

  RECORD(CarPoolSize, NumberOfCarCards, FuelPipsBelowFullToDiableFillTankReward, WinnableCars,
         PrizeRarityData, DisallowedDerevaduradCars)

  // ---- Of the settings in use
  static const std::vector<WinnableCar>& GetWinnableCars();
  static const WinnableCar* GetCarForKey(const std::string& carDBKey);  // null for a car that can't be won
  static const PrizeDataEntry* GetTierData(int tier);
};
