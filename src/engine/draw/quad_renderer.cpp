/*
 * Keeps a list of quads and hands it to the draw list, with a number that tells whether anything
 * has changed.
 */
#include "engine/draw/quad_renderer.h"

#include "engine/draw/draw_list.h"

COMPONENT(QuadRenderer)

std::vector<QuadVertex>& QuadRenderer::ChangeQuads() {
  static uint64_t sVersions = 0;
  mVersion = ++sVersions;
  ShapeChanged();
  return mQuads;
}

Bounds QuadRenderer::LocalBounds() const {
  if (mQuads.empty()) return {};
  Bounds bounds{mQuads[0].Position, mQuads[0].Position};
  for (const QuadVertex& corner : mQuads) bounds.Include(corner.Position);
  return bounds;
}

void QuadRenderer::Submit(DrawList& list) {
  // The quads' version fills the upper 32 bits and the place's the lower, so a change of either
  // shows.
  const uint64_t version = mVersion << 32 | Owner()->PlaceVersion();
  if (!Materials.empty() && Materials[0])
    list.AddQuads(mQuads, *Materials[0], Owner()->WorldMatrix(), WorldBounds(), version);
}
