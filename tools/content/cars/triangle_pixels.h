// Walks the pixels that a mesh covers when it is laid into a picture.
#pragma once

#include <array>

#include "engine/draw/mesh.h"

struct InTriangle {
  std::array<uint32_t, 3> Corners;
  float Second, Third;  // their weights

  template <class T>
  T Mixed(const std::vector<T>& ofCorners) const {
    return ofCorners[Corners[0]] * (1 - Second - Third) + ofCorners[Corners[1]] * Second +
           ofCorners[Corners[2]] * Third;
  }
};

// `place` tells where a corner lies, in pixels. Calls visit(x, y, InTriangle) for those below `size`.
template <class Place, class Visit>
void ForEachPixelOf(const MeshData& mesh, Place place, glm::ivec2 size, Visit visit) {
  for (const std::vector<uint32_t>& corners : mesh.Parts)
    for (size_t i = 0; i < corners.size(); i += 3) {
      const std::array triangle{corners[i], corners[i + 1], corners[i + 2]};
      const Vector2 a = place(triangle[0]), ab = place(triangle[1]) - a, ac = place(triangle[2]) - a;
      const float area = ab.x * ac.y - ab.y * ac.x;
      const glm::ivec2 low(glm::max(glm::ceil(a + glm::min(glm::min(ab, ac), 0.0f)), 0.0f));
      const glm::ivec2 high = glm::min(glm::ivec2(a + glm::max(glm::max(ab, ac), 0.0f)), size - 1);
      for (int y = low.y; y <= high.y; ++y)
        for (int x = low.x; x <= high.x; ++x) {
          const Vector2 to = Vector2(x, y) - a;
          const float u = (to.x * ac.y - to.y * ac.x) / area, v = (ab.x * to.y - ab.y * to.x) / area;
          if (u >= -1e-4f && v >= -1e-4f && u + v <= 1.0001f) visit(x, y, InTriangle{triangle, u, v});
        }
    }
}
