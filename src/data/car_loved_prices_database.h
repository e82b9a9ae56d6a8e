// What cars cost that come with the upgrades of a loved car.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/base/reflect.h"

struct CarLovedPriceEntry {
  std::string car;
  int cash = 999999;
  int gold = 999;
  RECORD(car, cash, gold)
};

class CarLovedPricesDatabase {
 public:
  static CarLovedPricesDatabase& Instance();

  // Takes the table: { "Prices": [{ "car": "...", "cash": 1, "gold": 1 }] }. Of two entries for a car the
  // later counts.
  void ProcessEventAssetDataString(std::string_view assetData);
  void OnShutdown() { mPrices.reset(); }

  // A car without an entry costs more than anybody has.
  CarLovedPriceEntry GetPrices(const std::string& car);

 private:
  std::optional<std::map<std::string, CarLovedPriceEntry>> mPrices;
};
