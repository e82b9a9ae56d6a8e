// How vertices lie in the graphics card's memory, and at which places shaders find them.
#pragma once

#include <epoxy/gl.h>

#include <array>
#include <cstddef>

#include "engine/base/colour.h"
#include "engine/base/maths.h"

// DescribeField passes these numbers on as attribute locations, so a new order here would feed
// fields into the wrong inputs of the shaders.
enum class VertexPlace : GLuint { Position, Normal, Uv, Uv2, Colour, Data };

using PackedNormal = std::array<int16_t, 4>;

inline PackedNormal PackNormal(Vector3 normal) {
  const auto pack = [](float value) {
    // Clamped first, since 1.5 * 32767 wouldn't fit into 16 bits.
    return static_cast<int16_t>(std::lround(Clamp(value, -1.0f, 1.0f) * 32767.0f));
  };
  // The fourth number fills the normal up to 8 bytes.
  return {pack(normal.x), pack(normal.y), pack(normal.z), 0};
}

// Red in the lowest byte.
inline uint32_t PackColour(Colour colour) {
  // Adding 0.5 rounds to the nearest: 0.5 gives 128, where cutting off would give 127.
  const auto pack = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255.0f + 0.5f); };
  return pack(colour.R) | pack(colour.G) << 8 | pack(colour.B) << 16 | pack(colour.A) << 24;
}

// Describes one field of the vertices in the bound buffer.
inline void DescribeField(VertexPlace place, GLint numbers, GLenum type, bool asFraction, size_t size,
                          size_t offset) {
  glEnableVertexAttribArray(static_cast<GLuint>(place));
  // The offset counts from the start of the bound buffer, though GL takes it as a pointer.
  // asFraction maps whole numbers to 0..1, or to -1..1 when they are signed.
  glVertexAttribPointer(static_cast<GLuint>(place), numbers, type, asFraction, static_cast<GLsizei>(size),
                        reinterpret_cast<const void*>(offset));
}

struct MeshVertex {
  Vector3 Position;
  uint32_t Colour;
  PackedNormal Normal;
  Vector2 Uv, Uv2;

  static void Describe() {
    constexpr size_t size = sizeof(MeshVertex);
    DescribeField(VertexPlace::Position, 3, GL_FLOAT, false, size, offsetof(MeshVertex, Position));
    DescribeField(VertexPlace::Normal, 4, GL_SHORT, true, size, offsetof(MeshVertex, Normal));
    DescribeField(VertexPlace::Uv, 2, GL_FLOAT, false, size, offsetof(MeshVertex, Uv));
    DescribeField(VertexPlace::Uv2, 2, GL_FLOAT, false, size, offsetof(MeshVertex, Uv2));
    // Read in memory order, so red comes first where the lowest byte does.
    DescribeField(VertexPlace::Colour, 4, GL_UNSIGNED_BYTE, true, size, offsetof(MeshVertex, Colour));
  }
};
