// Prices that are lower for a while.
#pragma once

class CarInfo;

class SpecialOffersController {
 public:
  static int ApplyDiscount(int amount, int discount) { return amount - amount * discount / 100; }  // per cent
  static int ApplyCarDiscount(int cost, const CarInfo* /*car*/, bool /*loved*/) { return cost; }
};
