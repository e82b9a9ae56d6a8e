// Prices and times of the economy.
#pragma once

class CurrencyDatabase {
 public:
  static int SecondsGainedPerGold() { return 60; }
};
