// What the advisors say and sell.
#pragma once

struct Advisors {
  static constexpr int LovedDiscount = 25;  // per cent that the gold price of a loved car is lower
};
