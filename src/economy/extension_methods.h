// Rounding for sums that the player reads.
#pragma once

#include "engine/base/maths.h"

struct ExtensionMethods {
  // Halves to the even ten.
  static int RoundToNearest10(int number) { return RoundToInt(static_cast<float>(number) / 10) * 10; }
};
