// Wheels: tyre and brake as one mesh, the rim with its spokes as another. The outside faces +x, the hub
// stands at the origin.
#pragma once

#include "content/car_shape.h"
#include "engine/draw/mesh.h"

struct WheelSize {
  float Radius, Width, RimRadius;
};

MeshData MakeTyre(const WheelSize& size, int segments);
MeshData MakeRim(const WheelSize& size, const CarShape& shape, int segments);

// Turns a line of (radius, x) around the x axis. A corner sharper than 40 degrees stays an edge.
void AddLathe(MeshData& mesh, const std::vector<Vector2>& line, int segments, Colour colour,
              Vector2 uv = Vector2(0));
