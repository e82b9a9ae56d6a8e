// Where metal rusts first: along its edges.
#pragma once

#include "engine/draw/mesh.h"

// For each corner of a mesh of one part: 1 on an edge, less on one of a thin piece, and 0 where its piece is farthest
// from any. An edge is open, or a sharp bend. A piece without edges counts from its underside, where water hangs.
std::vector<float> NearnessToEdges(const MeshData& mesh);
