// Where the player buys for real money.
//
// STAND-IN: there is no screen and no store: a product has no price, and nothing is bought.
#pragma once

#include <string>

#include "engine/object/callback.h"

class ShopScreen {
 public:
  static std::string RequestPriceStringForIAP(const std::string& /*productCode*/) { return ""; }
  static void InitialiseForDirectPurchase(const std::string& /*productCode*/, const Callback<>& /*onSuccess*/,
                                          const Callback<>& /*onFailure*/) {}
};
