// The catalogue of products for real money: the asset "InAppPurchases".
//
// STAND-IN: it loads the catalogue and finds a product; no store prices or sells one.
#pragma once

#include <optional>
#include <vector>

#include "core/singleton.h"
#include "offers/vexa_product.h"

class ProductManager : public Singleton<ProductManager> {
 public:
  void Init();  // loads the catalogue

  std::vector<VexaProduct> Consumables;  // all of them, in the catalogue's order

  // By its full identifier; null when there is none.
  const VexaProduct* GetProductWithID(const std::string& id) const;
};
