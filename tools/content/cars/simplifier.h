// Takes the corners out of a mesh that nobody would miss. Cutting a surface open leaves thousands of them.
#pragma once

#include "engine/draw/mesh.h"

// How far the simpler mesh may be from any corner of the first one.
struct Tolerance {
  float Place = 0;          // metres
  float Normal = 0;         // about radians
  bool KeepsSeams = false;  // where two pieces meet they stay as they are, so that no light falls through
};

// For a mesh of one part with normals. Texture coordinates and colours stay where they are.
MeshData Simplified(const MeshData& mesh, Tolerance tolerance);
