/*
 * Keeps the prices by car, loading the built-in table at the first question unless one was handed
 * over before.
 */
#include "data/car_loved_prices_database.h"

#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "engine/object/content.h"

CarLovedPricesDatabase& CarLovedPricesDatabase::Instance() {
  static CarLovedPricesDatabase database;
  return database;
}

void CarLovedPricesDatabase::ProcessEventAssetDataString(std::string_view assetData) {
  struct CarLovedPrices {
    std::vector<CarLovedPriceEntry> Prices;
    RECORD(Prices)
  };
  CarLovedPrices table;
  ReadAs(ReadJson(assetData), table);
  // The old table goes first, so entries of two tables never mix.
  mPrices.emplace();
  for (const CarLovedPriceEntry& entry : table.Prices) (*mPrices)[entry.car] = entry;
}

CarLovedPriceEntry CarLovedPricesDatabase::GetPrices(const std::string& car) {
  // A missing file gives an empty table, which still counts as loaded and isn't read again until
  // OnShutdown.
  if (!mPrices) ProcessEventAssetDataString(Content::Read("data/CarLovedPrices.json").value_or("{}"));
  if (const auto found = mPrices->find(car); found != mPrices->end()) return found->second;
  LogWarning("Can't find loved prices for {0}", car);
  return {};
}
