// The part of the world that a camera sees.
#pragma once

#include "engine/base/maths.h"

class Frustum {
 public:
  explicit Frustum(const Matrix4& viewProjection) {
    const Matrix4 rows = glm::transpose(viewProjection);
    for (int i = 0; i < 6; ++i) mPlanes[i] = i % 2 ? rows[3] - rows[i / 2] : rows[3] + rows[i / 2];
  }

  // Never false for what can be seen; now and then true for what lies just beyond an edge.
  bool Sees(const Bounds& bounds) const {
    const Vector3 centre = bounds.Centre(), half = bounds.Size() * 0.5f;
    for (const Vector4& plane : mPlanes) {
      const Vector3 normal(plane);
      if (glm::dot(normal, centre) + glm::dot(glm::abs(normal), half) + plane.w < 0) return false;
    }
    return true;
  }

 private:
  Vector4 mPlanes[6];
};
