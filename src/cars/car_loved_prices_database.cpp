/*
 * Keeps loved prices in a map by car key; each table that arrives replaces the former one whole,
 * and GetPrices hands out copies.
 */
#include "cars/car_loved_prices_database.h"

#include "engine/base/log.h"

namespace {

struct CarLovedPrices {
  std::vector<CarLovedPriceEntry> Prices;
  RECORD(Prices)
};

}  // namespace

void CarLovedPricesDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  const CarLovedPrices table = ReadBody<CarLovedPrices>(assetDataString);
  mPrices.clear();
  for (const CarLovedPriceEntry& entry : table.Prices) mPrices[entry.car] = entry;
}

CarLovedPriceEntry CarLovedPricesDatabase::GetPrices(const std::string& car) {
  if (const auto found = mPrices.find(car); found != mPrices.end()) return found->second;
  LogWarning("Can't find loved prices for {0}", car);
  // Stands in for the missing entry without being stored, so each further request warns again.
  return {.car = car, .cash = 999999, .gold = 999};
}
