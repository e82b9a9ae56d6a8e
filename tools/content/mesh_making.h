// Small solids and faces from which cars and scenery are made. Their meshes have places, normals and texture coordinates.
#pragma once

#include <vector>

#include "engine/draw/mesh.h"

uint32_t AddCorner(MeshData& mesh, Vector3 position, Vector3 normal, Vector2 uv = Vector2(0));
// Joins the corners that were added last, clockwise, into a flat face.
void CloseFace(MeshData& mesh, size_t corners, size_t part = 0);

struct ProfilePoint {
  Vector2 Place, Normal;
};
// Normals point to the left of the way. A corner sharper than 50 degrees stays an edge, and comes twice.
std::vector<ProfilePoint> WithNormals(const std::vector<Vector2>& line);

// Turns a line of (radius, x) around the x axis. Going inwards, it faces +x.
MeshData MakeLathe(const std::vector<Vector2>& line, int segments);
// A skin over a row of sections with the same number of points, facing away from their middles.
MeshData MakeLoft(const std::vector<std::vector<Vector3>>& sections, bool closed);
// A box with rounded edges, from -1 to 1: the higher the sharpness, the more of a box.
MeshData MakeBlock(float sharpness, int steps);
MeshData MakeQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 facing);

MeshData Placed(const MeshData& mesh, Vector3 position, Vector3 degrees = Vector3(0),
                Vector3 scale = Vector3(1));
MeshData Facing(const MeshData& lathe, Vector3 position, Vector3 way);  // its x turned that way
MeshData InsideOut(MeshData mesh);
MeshData Coloured(MeshData mesh, Colour colour);
MeshData WithUv(MeshData mesh, Vector2 uv);
