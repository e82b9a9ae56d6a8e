/*
 * Swaps the renderer's mesh for the coarse one and back, keeping the fine one in mFine meanwhile.
 */
#include "visuals/car/coarse_mesh.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(CoarseMesh)

void CoarseMesh::Use(bool use) {
  if (use == static_cast<bool>(mFine)) return;
  Asset<Mesh>& drawn = Get<MeshRenderer>()->Shape;
  if (use) {
    mFine = std::exchange(drawn, Shape);
  } else {
    drawn = std::exchange(mFine, nullptr);
  }
}
