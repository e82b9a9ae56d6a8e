/*
 * Lets quads be written straight into the card's memory. Open makes room and maps it, the caller
 * fills it, Close unmaps it, and only then may Draw be called, as often as needed. The OpenGL
 * objects are made by the first Open and used again by later ones.
 */
#include "engine/draw/quad_buffer.h"

#include <epoxy/gl.h>

#include "engine/draw/draw_state.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/same_picture.h"
#include "engine/draw/vertex_layout.h"

// The array and the buffer must both be bound, as the array remembers the buffer along with each
// field.
static void DescribeQuadVertex() {
  constexpr size_t size = sizeof(QuadVertex);
  DescribeField(VertexPlace::Position, 3, GL_FLOAT, false, size, offsetof(QuadVertex, Position));
  DescribeField(VertexPlace::Uv, 2, GL_FLOAT, false, size, offsetof(QuadVertex, Uv));
  DescribeField(VertexPlace::Uv2, 2, GL_FLOAT, false, size, offsetof(QuadVertex, Uv2));
  DescribeField(VertexPlace::Colour, 4, GL_FLOAT, false, size, offsetof(QuadVertex, Tint));
  DescribeField(VertexPlace::Data, 4, GL_FLOAT, false, size, offsetof(QuadVertex, Data));
}

QuadBuffer::~QuadBuffer() {
  if (!mArray || !GraphicsCard::IsRunning()) return;
  GraphicsCard::BindArray(0);
  glDeleteVertexArrays(1, &mArray);
  glDeleteBuffers(1, &mVertices);
}

QuadVertex* QuadBuffer::Open(size_t vertices) {
  const bool first = !mArray;
  if (first) {
    glGenVertexArrays(1, &mArray);
    glGenBuffers(1, &mVertices);
  }
  GraphicsCard::BindArray(mArray);
  glBindBuffer(GL_ARRAY_BUFFER, mVertices);
  if (first) DescribeQuadVertex();
  // Four corners make a quad, so 4000 vertices need the indices of 1000 quads.
  DrawState::BindQuadIndices(vertices / 4);
  const auto size = static_cast<GLsizeiptr>(vertices * sizeof(QuadVertex));
  // Giving no data detaches the old storage, so the card can finish drawing from it while the new
  // is filled.
  glBufferData(GL_ARRAY_BUFFER, size, nullptr, GL_STREAM_DRAW);
  return static_cast<QuadVertex*>(
      glMapBufferRange(GL_ARRAY_BUFFER, 0, size, GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT));
}

// Unmaps whatever buffer is bound, so no other may be bound since Open.
void QuadBuffer::Close() {
  glUnmapBuffer(GL_ARRAY_BUFFER);
}

void QuadBuffer::Draw(size_t firstQuad, size_t quads) {
  if (SamePicture::IsReckoning()) return;
  GraphicsCard::BindArray(mArray);
  DrawState::DrawQuads(firstQuad, quads);
}
