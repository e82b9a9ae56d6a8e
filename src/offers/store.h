// Whoever takes real money for the products of the catalogue. This edition has nobody: nothing is on sale.
#pragma once

#include <optional>
#include <string>

#include "engine/object/callback.h"

class Store {
 public:
  struct Listing {
    std::string Title, Price;  // in the player's language and currency
  };
  enum class Result { Bought, Cancelled, Failed };

  static inline Store* Active = nullptr;  // a store puts itself here, and takes itself away

  virtual ~Store() = default;
  // By a product's full identifier; nothing for one that it doesn't sell.
  virtual std::optional<Listing> Find(const std::string& identifier) const = 0;
  virtual void Purchase(const std::string& identifier, Callback<Result> onEnd) = 0;
};
