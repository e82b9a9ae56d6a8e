// Small quads by the thousand: pictures, letters, sparks. All that share a material go out in one call,
// wherever they stand, as long as nothing between them would be covered wrongly.
#pragma once

#include "engine/draw/renderer.h"

// Shaders find these as VertexPosition, VertexColour, VertexUv, VertexUv2 and VertexData.
struct QuadVertex {
  Vector3 Position{0};
  Colour Tint = Colours::White;
  Vector2 Uv{0}, Uv2{0};
  Vector4 Data{0};  // whatever the shader makes of it
};

class QuadRenderer : public Renderer {
 public:
  // Four corners for each quad, in clockwise order, in the object's own space. They are kept until they are
  // set again.
  const std::vector<QuadVertex>& Quads() const { return mQuads; }
  void SetQuads(std::vector<QuadVertex> quads) { ChangeQuads() = std::move(quads); }
  std::vector<QuadVertex>& ChangeQuads();  // to rewrite them in place
  Bounds LocalBounds() const override;

 protected:
  void Submit(DrawList& list) override;

 private:
  std::vector<QuadVertex> mQuads;
  uint64_t mVersion = 0;  // a number that no other quads have had
};
