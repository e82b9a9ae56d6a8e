/*
 * Builds meshes corner by corner, and returns each as a value that can be placed, turned, coloured
 * or joined with others. Round solids start as a line whose normals are worked out first, and
 * which is then turned around the x axis; the block is such a ball, bent afterwards. Lofts get
 * their normals from their finished faces instead. Normals and the order of corners have to agree
 * on which side is outside, so what changes one changes the other.
 */
#include "content/mesh_making.h"

#include "content/cars/car_maths.h"

uint32_t AddCorner(MeshData& mesh, Vector3 position, Vector3 normal, Vector2 uv) {
  mesh.Positions.push_back(position);
  mesh.Normals.push_back(normal);
  mesh.Uv.push_back(uv);
  return static_cast<uint32_t>(mesh.Positions.size() - 1);
}

void CloseFace(MeshData& mesh, size_t corners, size_t part) {
  // A fan around the first corner: with 10 corners in the mesh and 4 of them in the face, first is
  // 6 and the triangles are 6, 7, 8 and 6, 8, 9. Nothing else may be added between the corners and
  // this call.
  const auto first = static_cast<uint32_t>(mesh.Positions.size() - corners);
  for (uint32_t i = 2; i < corners; ++i) mesh.AddTriangle(first, first + i - 1, first + i, part);
}

std::vector<ProfilePoint> WithNormals(const std::vector<Vector2>& line) {
  const auto normalOf = [&](size_t i) {  // of the piece from i to i + 1
    const Vector2 along = glm::normalize(line[i + 1] - line[i]);
    return Vector2(-along.y, along.x);
  };
  std::vector<ProfilePoint> points;
  for (size_t i = 0; i < line.size(); ++i) {
    // The two ends have one piece only and use it for both sides, so the line needs at least two
    // points.
    const Vector2 before = normalOf(i ? i - 1 : 0), after = normalOf(std::min(i, line.size() - 2));
    // The product of two unit vectors is the cosine of the bend: 45 degrees give 0.71 and one
    // shared normal, 90 degrees give 0 and two points with a normal each.
    if (glm::dot(before, after) > 0.64f) {
      points.push_back({line[i], glm::normalize(before + after)});
    } else {
      points.insert(points.end(), {{line[i], before}, {line[i], after}});
    }
  }
  return points;
}

MeshData MakeLathe(const std::vector<Vector2>& line, int segments) {
  const std::vector<ProfilePoint> rings = WithNormals(line);
  MeshData mesh;
  for (const auto& [place, normal] : rings)
    for (int k = 0; k < segments; ++k) {
      const float y = std::cos(Share(k, segments) * 2 * kPi), z = std::sin(Share(k, segments) * 2 * kPi);
      // The normal is negated, so the surface faces the right of the line's way, where WithNormals
      // points to the left.
      AddCorner(mesh, {place.y, place.x * y, place.x * z}, -Vector3(normal.y, normal.x * y, normal.x * z));
    }
  const auto count = static_cast<uint32_t>(segments);
  for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring) {
    // Two rings in one place are an edge that WithNormals has doubled; there is nothing to fill
    // between them.
    if (rings[ring].Place == rings[ring + 1].Place) continue;
    for (uint32_t k = 0; k < count; ++k) {
      // The remainder closes the ring: with 8 segments, the last point is joined to the first.
      const uint32_t a = ring * count + k, b = ring * count + (k + 1) % count;
      mesh.AddTriangle(a, b, b + count);
      // On the axis all points of the next ring are one, and this triangle would have no area.
      if (rings[ring + 1].Place.x > 0) mesh.AddTriangle(a, b + count, a + count);
    }
  }
  return mesh;
}

MeshData MakeLoft(const std::vector<std::vector<Vector3>>& sections, bool closed) {
  MeshData mesh;
  const auto count = static_cast<uint32_t>(sections[0].size());
  for (const std::vector<Vector3>& section : sections)
    for (const Vector3& place : section) AddCorner(mesh, place, Vector3(0));
  for (uint32_t first = 0; first + count < mesh.Positions.size(); first += count)
    for (uint32_t k = 0; k + (closed ? 0 : 1) < count; ++k) {
      const uint32_t a = first + k, b = first + (k + 1) % count;
      mesh.AddQuad(a, b, b + count, a + count);
    }
  mesh.MakeNormals();
  // Which way the faces look depends on the order of points and sections. The sum tells whether
  // normals mostly point away from the middles; when it is negative, the whole skin is turned
  // over.
  float outwards = 0;
  for (size_t i = 0; i < sections.size(); ++i) {
    Vector3 middle(0);
    for (const Vector3& place : sections[i]) middle += place / static_cast<float>(count);
    for (size_t k = 0; k < count; ++k)
      outwards += glm::dot(sections[i][k] - middle, mesh.Normals[i * count + k]);
  }
  return outwards < 0 ? InsideOut(std::move(mesh)) : mesh;
}

// A ball whose points are drawn towards the corners of the box around it.
MeshData MakeBlock(float sharpness, int steps) {
  std::vector<Vector2> arc;
  for (int i = 0; i <= steps * 2; ++i) {
    const float angle = Share(i, steps * 2) * kPi;
    // The sine of a rounded pi isn't exactly 0, but the end has to lie on the axis for MakeLathe
    // to close it with single triangles.
    arc.emplace_back(i == steps * 2 ? 0 : std::sin(angle), -std::cos(angle));
  }
  MeshData mesh = MakeLathe(arc, steps * 4);
  for (size_t i = 0; i < mesh.Positions.size(); ++i) {
    // Sharpness 0 leaves the ball as it is; with 3, the power is 1/4 and 0.5 moves out to 0.84.
    // That power would also turn a rounding error of 1e-7 into 0.018, so what is below 1e-4 is set
    // to 0.
    const Vector3 ball = mesh.Positions[i],
                  bent = glm::pow(glm::abs(ball) + 1e-7f, Vector3(1 / (1 + sharpness)));
    mesh.Positions[i] = glm::sign(ball) * bent * glm::step(1e-4f, glm::abs(ball));
    mesh.Normals[i] = glm::normalize(ball);
  }
  return mesh;
}

MeshData MakeQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 facing) {
  // The cross product of the diagonals is the side that the face looks to. Swapping b and d goes
  // around the other way, so callers may give the corners in either direction.
  if (glm::dot(glm::cross(c - a, d - b), facing) < 0) std::swap(b, d);
  MeshData mesh;
  for (const Vector3& corner : {a, b, c, d}) AddCorner(mesh, corner, facing);
  CloseFace(mesh, 4);
  return mesh;
}

MeshData Placed(const MeshData& mesh, Vector3 position, Vector3 degrees, Vector3 scale) {
  MeshData placed;
  placed.Add(mesh, MatrixOf(position, FromEuler(degrees), scale));
  return placed;
}

// The turn around the axis itself is left open, which doesn't show on a solid that is round about
// x. The way may have any length but 0.
MeshData Facing(const MeshData& lathe, Vector3 position, Vector3 way) {
  MeshData placed;
  placed.Add(lathe, MatrixOf(position, FromToRotation({1, 0, 0}, glm::normalize(way)), Vector3(1)));
  return placed;
}

MeshData InsideOut(MeshData mesh) {
  for (Vector3& normal : mesh.Normals) normal = -normal;
  // Reversing the whole list turns each triangle around, as 0, 1, 2, 3, 4, 5 becomes 5, 4, 3, 2,
  // 1, 0.
  for (std::vector<uint32_t>& part : mesh.Parts) std::ranges::reverse(part);
  return mesh;
}

MeshData Coloured(MeshData mesh, Colour colour) {
  mesh.Colours.assign(mesh.Positions.size(), colour);
  return mesh;
}

MeshData WithUv(MeshData mesh, Vector2 uv) {
  mesh.Uv.assign(mesh.Positions.size(), uv);
  return mesh;
}
