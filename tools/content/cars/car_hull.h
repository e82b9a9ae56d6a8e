// The right half of a box with rounded edges, bent into any shape: a wall that runs from the middle of the front
// around to the middle of the rear, and a top. A car is two of them, the body and the cabin on it.
#pragma once

#include <functional>
#include <vector>

#include "engine/base/maths.h"

// Places on the plan of the unbent box are (share of its half width, z).
struct HullForm {
  float Half = 1, Front = 1, Rear = -1;
  float FrontRadius = 0.1f, RearRadius = 0.1f;  // of its corners, seen from above
  // How far the rounded upper edge reaches into the top.
  float SideRound = 0.05f, FrontRound = 0.05f, RearRound = 0.05f;
  int Across = 12, Along = 64;  // columns of the straight parts; multiples of 4

  // The wall from below, up to where its edge begins to round. It heads for the top at the same place.
  std::function<std::vector<Vector3>(Vector2 plan)> Wall;
  std::function<Vector3(Vector2 plan)> Top;
};

struct HullGrid {
  struct Point {
    Vector3 Position{0}, Normal{0};
  };

  int Columns = 0, Rows = 0;  // there is one point more than that each way
  std::vector<Point> Points;  // a column after the other

  Point& At(int column, int row) { return Points[static_cast<size_t>(column * (Rows + 1) + row)]; }
  const Point& At(int column, int row) const {
    return Points[static_cast<size_t>(column * (Rows + 1) + row)];
  }
  std::vector<Vector3> Column(int column) const;
  std::vector<Vector3> Row(int row) const;
};

struct Hull {
  static constexpr int kRoundRows = 6;  // the last of the wall

  explicit Hull(const HullForm& form);

  HullGrid Wall;                // columns from the front, rows from below
  HullGrid Top;                 // columns from the front, rows from the middle
  int FrontCorner, RearCorner;  // columns of the wall
};
