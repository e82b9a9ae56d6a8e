/*
 * Swaps the last two corners of each triangle at the start: 0, 1, 2 becomes 0, 2, 1.
 */
#include "core/spare/c_normal_flip.h"

#include <utility>

#include "engine/draw/mesh_renderer.h"

COMPONENT(cNormalFlip)

void cNormalFlip::OnStart() {
  for (std::vector<uint32_t>& corners : Get<MeshRenderer>()->OwnMesh()->Change().Parts)
    for (size_t i = 2; i < corners.size(); i += 3) std::swap(corners[i - 1], corners[i]);
}
