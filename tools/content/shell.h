// A skin of triangles that is cut into pieces along lines: where a field crosses zero. All pieces share their
// corners, so no gap opens between them.
#pragma once

#include <functional>
#include <vector>

#include "engine/draw/mesh.h"

class Shell {
 public:
  struct Corner {
    Vector3 Position, Normal;
    Vector2 Uv{0}, Uv2{0}, Place{0};  // Place: column and row of its patch
    int Patch = 0;
  };
  using Piece = std::vector<uint32_t>;                // three corners for each triangle
  using Field = std::function<float(const Corner&)>;  // negative inside
  using Edges =
      std::vector<std::pair<uint32_t, uint32_t>>;  // the inside lies to their right, seen from outside

  std::vector<Corner> Corners;

  // Divides triangles where the field's edge bends, or everywhere inside of it, until no side is longer than
  // that.
  void Refine(Piece& piece, float length, const Field& field, bool inside = false);

  // Takes from the piece what lies inside. The edges of the cut are added where they are asked for.
  Piece Cut(Piece& piece, const Field& field, Edges* rim = nullptr);

  using Move = std::function<Vector3(const Corner&)>;
  // Draws a piece, moved by an offset for each corner.
  void Draw(const Piece& piece, MeshData& mesh, size_t part, const Move& offset = {}) const;
  // A strip from the edges to where the offset brings them: the depth of a panel or the side of a recess.
  void DrawWall(const Edges& rim, const Move& from, const Move& to, MeshData& mesh, size_t part) const;

 private:
  Corner Between(uint32_t a, uint32_t b, float t) const;
};
