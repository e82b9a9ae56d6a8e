// What cars cost that come with the upgrades of a loved car.
#pragma once

#include <map>

#include "assets/configuration_asset_loader.h"

struct CarLovedPriceEntry {
  std::string car;
  int cash = 0, gold = 0;
  RECORD(car, cash, gold)
};

class CarLovedPricesDatabase : public ConfigurationAssetLoader {
 public:
  CarLovedPricesDatabase() : ConfigurationAssetLoader("CarLovedPrices") {}
  static CarLovedPricesDatabase& Instance() {
    static CarLovedPricesDatabase database;
    return database;
  }

  // Takes the table: { "Prices": [{ "car": "...", "cash": 1, "gold": 1 }] }. Of two entries for a car the
  // later counts.
  void ProcessEventAssetDataString(const std::string& assetDataString) override;

  // A car without an entry costs more than anybody has.
  CarLovedPriceEntry GetPrices(const std::string& car);

 private:
  void OnShutdown() override { mPrices.clear(); }

  std::map<std::string, CarLovedPriceEntry> mPrices;
};
