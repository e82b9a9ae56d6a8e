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
    Vector2 Uv{0}, Place{0};  // Place: column and row of its patch
    int Patch = 0;
  };
  using Piece = std::vector<uint32_t>;                // three corners for each triangle
  using Field = std::function<float(const Corner&)>;  // negative inside
  using Edges =
      std::vector<std::pair<uint32_t, uint32_t>>;  // the inside lies to their right, seen from outside

  std::vector<Corner> Corners;

  // Divides triangles where the field's edge bends by more than the tolerance, until no side is longer than that.
  void Refine(Piece& piece, const Field& field, float length, float tolerance);

  // Takes from the piece what lies inside. The edges of the cut are added where they are asked for.
  Piece Cut(Piece& piece, const Field& field, Edges* rim = nullptr);

  using Move = std::function<Vector3(const Corner&)>;
  // A piece, moved by an offset for each corner.
  MeshData Draw(const Piece& piece, const Move& offset = {}) const;
  // A moulding along the edges of a cut. Its profile is (into the cut, out of the skin), from the edge on; "out"
  // is along the normal, unless another way is given.
  MeshData Mould(const Edges& rim, const std::vector<Vector2>& profile, const Move& out = {}) const;

 private:
  Corner Between(uint32_t a, uint32_t b, float t) const;
  // Where the field, which has these values at the two, crosses zero between them.
  Corner Crossing(uint32_t a, uint32_t b, float lowValue, float highValue, const Field& field) const;
};
