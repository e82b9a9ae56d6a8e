// What the small shop offers when money runs short.
#pragma once

#include "assets/configuration_asset_loader.h"

// Up to three tiles. A product is a code, "nearest_gold", "next_nearest_gold", "nearest_cash", or
// "affordable_gold" for paying with the gold that the player has.
struct MiniStoreLayout {
  std::vector<std::string> products, stickers;
  std::vector<bool> glowing;
  RECORD(products, stickers, glowing)
};

// Each table goes by the code of the pack that covers what is missing.
struct MiniStoreConfiguration {
  using Table = std::map<std::string, MiniStoreLayout>;
  Table CheapestGoldWithGoldOnly, CheapestCashWithCashOnly, CheapestCashWithNearestGold,
      AffordableGoldWithNearestGold, AffordableGoldWithNearestCashAndGold;
  RECORD(CheapestGoldWithGoldOnly, CheapestCashWithCashOnly, CheapestCashWithNearestGold,
         AffordableGoldWithNearestGold, AffordableGoldWithNearestCashAndGold)
};

class MiniStoreDatabase : public ConfigurationDatabase<MiniStoreConfiguration> {
 public:
  MiniStoreDatabase() : ConfigurationDatabase("MiniStoreConfiguration") {}
  static MiniStoreDatabase& Instance() {
    static MiniStoreDatabase database;
    return database;
  }
};
