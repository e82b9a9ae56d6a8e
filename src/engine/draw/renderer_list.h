// The renderers that can be seen at present, in no order.
#pragma once

#include <vector>

#include "engine/base/maths.h"

class Renderer;

std::vector<Renderer*>& AllRenderers();

// The box around a box that was moved, turned and stretched.
inline Bounds Moved(const Bounds& bounds, const Matrix4& place) {
  const Vector3 centre = Vector3(place * Vector4(bounds.Centre(), 1));
  const Vector3 half = bounds.Size() * 0.5f;
  const Vector3 reach = glm::abs(Vector3(place[0])) * half.x + glm::abs(Vector3(place[1])) * half.y +
                        glm::abs(Vector3(place[2])) * half.z;
  return {centre - reach, centre + reach};
}
