/*
 * Builds a cage of four-sided cells and divides it step by step into a smooth mesh whose patches
 * can be read back as grids. AddCell and Sharpen must come before Divide, because points are found
 * by their place in the cage and dividing moves them. MakeNormals follows the last Divide, since
 * it makes one normal for each point and Draw copies both lists side by side. Faces refer to
 * points by number, and old points keep their numbers through each step.
 */
#include "content/smooth_surface.h"

#include <algorithm>
#include <cmath>

// Places are compared after rounding to 1/10000, so 0.50001 and 0.50004 both give 5000 and are one
// point. The first place given is the one kept.
uint32_t SmoothSurface::FindPoint(Vector3 place) {
  const auto key = [](float value) { return RoundToInt(value * 10000.0f); };
  const auto [found, isNew] = mByPlace.emplace(std::array{key(place.x), key(place.y), key(place.z)},
                                               static_cast<uint32_t>(Points.size()));
  if (isNew) Points.push_back(place);
  return found->second;
}

void SmoothSurface::AddCell(int patch, int column, int row, const std::array<Vector3, 4>& corners,
                            bool flipped) {
  Face face{{}, {}, patch};
  for (size_t i = 0; i < 4; ++i) face.Corners[i] = FindPoint(corners[i]);
  const auto x = static_cast<float>(column), y = static_cast<float>(row);
  face.Places = {Vector2(x, y), Vector2(x + 1, y), Vector2(x + 1, y + 1), Vector2(x, y + 1)};
  // Going round the other way turns the face over. Places are swapped along with the corners, so
  // each point keeps its column and row.
  if (flipped) {
    std::swap(face.Corners[1], face.Corners[3]);
    std::swap(face.Places[1], face.Places[3]);
  }
  mFaces.push_back(face);
}

// Both ends must be corners of the cage: DivideOnce divides by the number of edges at a point, and
// a point without faces has none. A second call for the same edge replaces the first.
void SmoothSurface::Sharpen(Vector3 from, Vector3 to, float steps) {
  mSharpness[EdgeOf(FindPoint(from), FindPoint(to))] = steps;
}

// Calls add up: 2 steps and then 1 are the same as 3. Faces grow fourfold with each step, so 3
// steps make 64 of one cell.
void SmoothSurface::Divide(int steps) {
  for (int i = 0; i < steps; ++i) DivideOnce();
}

// Each face becomes four. Where exactly two sharp edges meet, a point stays on the curve that they make; the
// rim of the surface is sharp for ever.
void SmoothSurface::DivideOnce() {
  struct EdgeData {
    uint32_t Point = 0;
    Vector3 FaceSum{0};
    int Faces = 0;
    float Sharpness = 0;
  };
  struct PointData {
    Vector3 FaceSum{0}, EdgeSum{0}, SharpSum{0};
    int Faces = 0, Edges = 0, Sharp = 0;
    float Sharpness = 0;
  };
  // The new list holds the old points first, under their old numbers, then one point for each
  // edge, then one for each face. A single cell gives 4 + 4 + 1 = 9.
  const size_t oldCount = Points.size();
  std::map<Edge, EdgeData> edges;
  std::vector<PointData> around(oldCount);
  std::vector<Vector3> centres;
  for (const Face& face : mFaces) {
    Vector3 centre(0);
    for (uint32_t corner : face.Corners) centre += Points[corner] * 0.25f;
    centres.push_back(centre);
    for (size_t i = 0; i < 4; ++i) {
      EdgeData& edge = edges[EdgeOf(face.Corners[i], face.Corners[(i + 1) % 4])];
      edge.FaceSum += centre;
      ++edge.Faces;
      around[face.Corners[i]].FaceSum += centre;
      ++around[face.Corners[i]].Faces;
    }
  }

  // New places go to a list of their own, as the sums below need all old places unchanged.
  std::vector<Vector3> points(oldCount);
  std::map<Edge, float> sharpness;
  for (auto& [ends, edge] : edges) {
    const Vector3 &a = Points[ends.first], &b = Points[ends.second], middle = (a + b) * 0.5f;
    const auto sharp = mSharpness.find(ends);
    // An edge with a single face is the rim. It is recognised afresh in each step, so it never
    // wears down, whatever Sharpen said.
    edge.Sharpness = edge.Faces < 2 ? 1000.0f : sharp == mSharpness.end() ? 0.0f : sharp->second;
    // A quarter each of two ends and two face centres, so an edge may belong to two faces at most.
    const Vector3 smooth = edge.Faces < 2 ? middle : (a + b + edge.FaceSum) * 0.25f;
    edge.Point = static_cast<uint32_t>(points.size());
    points.push_back(Lerp(smooth, middle, edge.Sharpness));
    // Half edges inherit one step less: 2.5 becomes 1.5, then 0.5, which blends halfway between
    // smooth and sharp, and then nothing.
    if (edge.Sharpness > 1)
      for (uint32_t end : {ends.first, ends.second}) sharpness[EdgeOf(end, edge.Point)] = edge.Sharpness - 1;
    for (const auto& [self, other] : {std::pair(ends.first, b), std::pair(ends.second, a)}) {
      PointData& point = around[self];
      point.EdgeSum += other;
      ++point.Edges;
      if (edge.Sharpness > 0) {
        point.SharpSum += other;
        point.Sharpness += edge.Sharpness;
        ++point.Sharp;
      }
    }
  }
  for (size_t i = 0; i < oldCount; ++i) {
    const PointData& point = around[i];
    const auto n = static_cast<float>(point.Edges);
    // The sums hold the far ends of the edges, not their middles, hence n - 2 where the usual rule
    // for middles has n - 3. With four edges the point itself counts half, the mean of the centres
    // a quarter and the mean of the far ends a quarter.
    const Vector3 smooth = (point.FaceSum / static_cast<float>(std::max(point.Faces, 1)) + point.EdgeSum / n +
                            Points[i] * (n - 2)) /
                           n;
    // A single sharp edge ends here, so the crease runs out into the smooth surface.
    if (point.Sharp < 2) {
      points[i] = smooth;
    } else {
      // Two sharp edges make a curve: a point at height 4 between neighbours at 0 sinks to 3.
      // Three or more make a corner, which stays where it is.
      const Vector3 creased = point.Sharp == 2 ? Points[i] * 0.75f + point.SharpSum * 0.125f : Points[i];
      points[i] = Lerp(smooth, creased, point.Sharpness / static_cast<float>(point.Sharp));
    }
  }

  std::vector<Face> faces;
  faces.reserve(mFaces.size() * 4);
  for (size_t f = 0; f < mFaces.size(); ++f) {
    const Face& face = mFaces[f];
    const auto centre = static_cast<uint32_t>(points.size());
    points.push_back(centres[f]);
    // Places 0 and 2 are opposite corners, flipped or not, so this is the middle of the face.
    const Vector2 middle = (face.Places[0] + face.Places[2]) * 0.5f;
    for (size_t i = 0; i < 4; ++i) {
      const size_t next = (i + 1) % 4, before = (i + 3) % 4;
      const auto side = [&](size_t a, size_t b) {
        return edges[EdgeOf(face.Corners[a], face.Corners[b])].Point;
      };
      const auto half = [&](size_t a, size_t b) { return (face.Places[a] + face.Places[b]) * 0.5f; };
      // Starts at the old corner and runs round as the old face did. For the cell at (0, 0) the
      // first of the four has the places (0, 0), (0.5, 0), (0.5, 0.5) and (0, 0.5).
      faces.push_back({{face.Corners[i], side(i, next), centre, side(before, i)},
                       {face.Places[i], half(i, next), middle, half(before, i)},
                       face.Patch});
    }
  }
  // Replaced last, since the loops above still read the old lists. Normals are left alone and no
  // longer match until MakeNormals runs.
  Points = std::move(points);
  mFaces = std::move(faces);
  mSharpness = std::move(sharpness);
  mSteps *= 2;
}

// Those of the surface that endless dividing would lead to: mirrored light flows evenly over them. Around the
// rim the faces' own normals must do.
void SmoothSurface::MakeNormals() {
  struct Fan {
    uint32_t Next, Across, Before;  // the other corners of a face
  };
  std::vector<std::vector<Fan>> around(Points.size());
  for (const Face& face : mFaces)
    for (size_t i = 0; i < 4; ++i)
      around[face.Corners[i]].push_back(
          {face.Corners[(i + 1) % 4], face.Corners[(i + 2) % 4], face.Corners[(i + 3) % 4]});

  // Upwards is what remains for a point whose faces have no area.
  Normals.assign(Points.size(), Vector3(0, 1, 0));
  for (size_t point = 0; point < Points.size(); ++point) {
    std::vector<Fan>& faces = around[point];
    Vector3 flat(0);
    for (const Fan& face : faces) {
      const Vector3 normal =
          glm::cross(Points[face.Next] - Points[point], Points[face.Before] - Points[point]);
      // Dividing by the root of the length lets bigger faces count for more, but not in full: a
      // cross product of length 4 adds 2.
      flat += normal / std::sqrt(std::max(glm::length(normal), 1e-12f));
    }
    // In a ring, each face begins where the one before it ends.
    bool isRing = faces.size() > 2;
    // Sorts the faces round the point by their shared edges. A gap at the rim, or a neighbour that
    // runs the other way round, breaks the chain, and the flat normal is used.
    for (size_t i = 1; i < faces.size() && isRing; ++i) {
      const auto next = std::find_if(faces.begin() + static_cast<long>(i), faces.end(),
                                     [&](const Fan& face) { return face.Next == faces[i - 1].Before; });
      isRing = next != faces.end();
      if (isRing) std::swap(faces[i], *next);
    }
    isRing = isRing && faces.back().Before == faces.front().Next;
    Vector3 normal = flat;
    if (isRing) {
      const float step = 2 * kPi / static_cast<float>(faces.size()), half = std::cos(step / 2);
      // The known weights for the tangents of the limit surface. With four faces this is 1 + 0 + 3
      // = 4: along takes the edges times 4, 0, -4, 0 and the corners times 1, -1, -1, 1. They sum
      // to 0, so the point's own place isn't needed.
      const float weight = 1 + std::cos(step) + half * std::sqrt(2 * (9 + std::cos(step)));
      Vector3 along(0), across(0);
      for (size_t i = 0; i < faces.size(); ++i) {
        const float angle = step * static_cast<float>(i);
        const Vector3 &edge = Points[faces[i].Next], &corner = Points[faces[i].Across];
        along += edge * (weight * std::cos(angle)) + corner * (std::cos(angle) + std::cos(angle + step));
        across += edge * (weight * std::sin(angle)) + corner * (std::sin(angle) + std::sin(angle + step));
      }
      normal = glm::cross(along, across);
      // The order of the ring doesn't settle which side is out; the flat normal does. It also
      // steps in below, when both tangents run the same way or vanish.
      if (glm::dot(normal, flat) < 0) normal = -normal;
      if (glm::dot(normal, normal) < 1e-14f) normal = flat;
    }
    const float length = glm::length(normal);
    if (length > 0) Normals[point] = normal / length;
  }
}

// Places count in cells of the cage, so times mSteps they are whole: after two steps 0.25 * 4 is
// column 1. The first pass finds the size, the second fills it. Columns and rows must start at 0;
// spots without a cell hold 0, which is also a real point's number.
SmoothSurface::Patch SmoothSurface::GetPatch(int patch) const {
  Patch grid;
  grid.Steps = mSteps;
  const auto place = [this](float value) { return RoundToInt(value * static_cast<float>(mSteps)); };
  for (const Face& face : mFaces)
    if (face.Patch == patch)
      for (Vector2 at : face.Places) {
        grid.Columns = std::max(grid.Columns, place(at.x));
        grid.Rows = std::max(grid.Rows, place(at.y));
      }
  grid.Points.resize(static_cast<size_t>(grid.Columns + 1) * (grid.Rows + 1));
  for (const Face& face : mFaces)
    if (face.Patch == patch)
      for (size_t i = 0; i < 4; ++i)
        grid.Points[static_cast<size_t>(place(face.Places[i].y)) * (grid.Columns + 1) +
                    place(face.Places[i].x)] = face.Corners[i];
  return grid;
}

// Adds to what the mesh already holds, hence first. The mesh's normals must match its positions
// beforehand. Resizing gives the colour and the place in the picture to the new points, and to
// earlier ones that had none.
void SmoothSurface::Draw(MeshData& mesh, Colour colour, Vector2 uv) const {
  const auto first = static_cast<uint32_t>(mesh.Positions.size());
  mesh.Positions.insert(mesh.Positions.end(), Points.begin(), Points.end());
  mesh.Normals.insert(mesh.Normals.end(), Normals.begin(), Normals.end());
  mesh.Uv.resize(mesh.Positions.size(), uv);
  mesh.Colours.resize(mesh.Positions.size(), colour);
  for (const Face& face : mFaces)
    mesh.AddQuad(first + face.Corners[0], first + face.Corners[1], first + face.Corners[2],
                 first + face.Corners[3]);
}
