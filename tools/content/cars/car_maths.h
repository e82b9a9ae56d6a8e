// Small curves and distances from which cars are shaped.
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/maths.h"

inline float Squared(float value) {
  return value * value;
}

inline float Share(int part, int whole) {
  return static_cast<float>(part) / static_cast<float>(whole);
}

// From 0 to 1, without a corner at either end.
inline float Ease(float from, float to, float value) {
  const float t = Clamp01((value - from) / (to - from));
  return t * t * (3 - 2 * t);
}

// What is above 0, with the corner rounded by `softness`.
inline float Above(float value, float softness) {
  return (value + std::sqrt(value * value + softness * softness)) / 2;
}

// The larger of two distances, with a rounded corner where they meet.
inline float RoundMax(float a, float b, float radius) {
  const float x = std::max(radius + a, 0.0f), y = std::max(radius + b, 0.0f);
  return std::min(std::max(a, b), -radius) + std::sqrt(x * x + y * y);
}

// From 0 to 1, smooth, and the same for the same place.
inline float Noise(Vector3 place) {
  const Vector3 cell = glm::floor(place), inside = place - cell, t = inside * inside * (3.0f - 2.0f * inside);
  const glm::uvec3 first(glm::ivec3(cell) + 4096);
  const auto at = [&](uint32_t x, uint32_t y, uint32_t z) {
    uint32_t hash = (first.x + x) * 73856093u ^ (first.y + y) * 19349663u ^ (first.z + z) * 83492791u;
    hash = (hash ^ hash >> 13) * 1274126177u;
    return static_cast<float>(hash >> 24) / 255;
  };
  const auto line = [&](uint32_t y, uint32_t z) { return LerpUnclamped(at(0, y, z), at(1, y, z), t.x); };
  const auto plane = [&](uint32_t z) { return LerpUnclamped(line(0, z), line(1, z), t.y); };
  return LerpUnclamped(plane(0), plane(1), t.z);
}

template <class Point>
float DistanceToPath(const std::vector<Point>& path, Point from) {
  float nearest = 1e9f;
  for (size_t i = 1; i < path.size(); ++i) {
    const Point along = path[i] - path[i - 1], to = from - path[i - 1];
    const Point rest = to - along * Clamp01(glm::dot(to, along) / (glm::dot(along, along) + 1e-12f));
    nearest = std::min(nearest, glm::dot(rest, rest));
  }
  return std::sqrt(nearest);
}
