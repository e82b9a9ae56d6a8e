// What the dealer asks for a car, and what that saves. The price box and the purchase both read it here.
#pragma once

#include "offers/mini_store_controller.h"

class CarInfo;

struct CarOffer {
  static CarOffer For(const CarInfo& car, bool loved, bool isAgentDeal);

  ItemCost Price;         // 0 in a currency for which it isn't sold
  ItemCost Saving;        // in one currency at most
  int AgentDiscount = 0;  // per cent
};
