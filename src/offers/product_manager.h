// The catalogue of products for real money (the asset "InAppPurchases"), those of them that the store sells,
// and what the player gets for one.
#pragma once

#include <optional>
#include <vector>

#include "core/singleton.h"
#include "offers/store.h"
#include "offers/vexa_product.h"

// A product on sale.
struct ProductData {
  std::string Identifier;
  Store::Listing Listing;
  VexaProduct Product;
  int AnimFrameIndex = 0;  // which picture of cash or gold it has
};

class ProductManager : public Singleton<ProductManager> {
 public:
  void Init();  // loads the catalogue

  std::vector<VexaProduct> Consumables;  // all of them, in the catalogue's order

  // By its full identifier; null when there is none.
  const VexaProduct* GetProductWithID(const std::string& id) const;
  static std::string GetShortIAPCode(const std::string& identifier);  // what follows its last full stop

  // Those that the store prices and whose code holds the word, ordered and numbered by their identifiers.
  static std::vector<ProductData> ProductsOnSale(std::string_view word = "");
  static std::optional<ProductData> ProductOnSale(std::string_view code);  // in whichever case

  // Nobody offers them otherwise.
  static bool SellsGold() { return !ProductsOnSale("gold").empty(); }
  static bool SellsCash() { return !ProductsOnSale("cash").empty(); }
  static bool CanSellSuperNitrous() { return !ProductsOnSale("super").empty(); }

  // He has what he bought before anybody hears of it, and only once, however often the store answers.
  static void Buy(const ProductData& product, const Callback<Store::Result>& onEnd);
};
