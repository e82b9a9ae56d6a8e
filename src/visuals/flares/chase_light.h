// Light that runs round a frame of bulbs.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/base/easing.h"

// How bright a bulb is. Its place and the light's are shares of the way round.
inline float ChaseLight(float bulb, float light, float decay) {
  const float apart = std::abs(bulb - light);
  return Easing::SineInOut(std::max(1 - 2 * decay * std::min(apart, 1 - apart), 0.0f));
}
