// The point of a rectangle that stands where its object stands.
#pragma once

#include "engine/base/reflect.h"

ENUM(AnchorPoint, UpperLeft, UpperCentre, UpperRight, MiddleLeft, MiddleCentre, MiddleRight, LowerLeft,
     LowerCentre, LowerRight)

// From the middle of a rectangle of size 1 to its anchor: (-0.5, 0.5) is the upper left corner.
inline Vector2 FromMiddle(AnchorPoint anchor) {
  const int place = static_cast<int>(anchor);
  return {static_cast<float>(place % 3 - 1) * 0.5f, static_cast<float>(1 - place / 3) * 0.5f};
}
