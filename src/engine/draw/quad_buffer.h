// The graphics card's memory for quads that change often.
#pragma once

#include <cstddef>

#include "engine/draw/quad_renderer.h"

class QuadBuffer {
 public:
  QuadBuffer() = default;
  ~QuadBuffer();
  QuadBuffer(const QuadBuffer&) = delete;
  QuadBuffer& operator=(const QuadBuffer&) = delete;

  // New space for this many vertices, to be written from front to back. What was drawn from the old stays
  // valid.
  QuadVertex* Open(size_t vertices);
  void Close();
  void Draw(size_t firstQuad, size_t quads);

 private:
  unsigned mArray = 0, mVertices = 0;
};
