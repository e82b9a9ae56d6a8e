// A smooth surface from a coarse cage of four-sided faces (Catmull-Clark). Edges may be kept sharp for some
// of the steps, which leaves them as crisp as pressed metal.
//
// Each face is a cell of a patch, a grid that can be read back finely divided: there every point knows its
// column and row.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "engine/draw/mesh.h"

class SmoothSurface {
 public:
  // Points of a patch after dividing; `Steps` to a cell of the cage.
  struct Patch {
    int Columns = 0, Rows = 0, Steps = 1;
    std::vector<uint32_t> Points;  // (Columns + 1) * (Rows + 1), a row after the other
    uint32_t At(int column, int row) const {
      return Points[static_cast<size_t>(row) * (Columns + 1) + column];
    }
  };

  // The corners stand at (column, row), (column + 1, row), (column + 1, row + 1), (column, row + 1). The same
  // place is the same point, whichever patch names it. Seen from outside they run clockwise, or against it
  // when flipped.
  void AddCell(int patch, int column, int row, const std::array<Vector3, 4>& corners, bool flipped);
  void Sharpen(Vector3 from, Vector3 to, float steps);
  void Divide(int steps);
  void MakeNormals();

  Patch GetPatch(int patch) const;
  // All of it, with one colour and one place in the picture.
  void Draw(MeshData& mesh, Colour colour, Vector2 uv) const;

  std::vector<Vector3> Points, Normals;

 private:
  struct Face {
    std::array<uint32_t, 4> Corners;
    std::array<Vector2, 4> Places;  // column and row
    int Patch;
  };
  using Edge = std::pair<uint32_t, uint32_t>;  // the smaller number first
  static Edge EdgeOf(uint32_t a, uint32_t b) { return a < b ? Edge{a, b} : Edge{b, a}; }
  uint32_t FindPoint(Vector3 place);
  void DivideOnce();

  std::vector<Face> mFaces;
  std::map<std::array<int, 3>, uint32_t> mByPlace;  // in tenths of a millimetre
  std::map<Edge, float> mSharpness;
  int mSteps = 1;
};
