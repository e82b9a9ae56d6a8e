// Shares as whole per cent.
#pragma once

#include <cmath>

// Rounded up: 0.125 is 13. A float's 0.15 is a hair more than 15 per cent, and counts as 15.
inline int CeilToPercent(float fraction) {
  constexpr float kTolerance = 0.001f;
  return static_cast<int>(std::ceil(fraction * 100.0f - kTolerance));
}
