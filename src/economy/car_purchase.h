// The terms on which a car is bought: what it costs on them, whether the player can pay, and his order. Only the
// dealer's price box uses it, and tests: the player pays through offers/purchase.h.
#pragma once

#include "profile/player_profile.h"

ENUM(eBuyCarResult, SUCCESS, ALREADY_OWN_THIS_CAR, NOT_ENOUGH_CASH, NOT_ENOUGH_GOLD)

struct CarPurchase {
  const CarInfo* Car = nullptr;
  bool AgentDiscount = false, FeatureCarDiscount = false;
  CostType Cost = CostType::CASH;
  bool Loved = false;

  int GetDiscountedCarPrice(int originalPrice) const;
  eBuyCarResult CanBuyCar() const;
  void OrderCar() const;  // takes the money; the car comes with PlayerProfile::GiveCar

 private:
  int CashPrice() const;
  int GoldPrice() const;
};
