/*
 * Lays the grids of body and cabin out as four patches in one list of corners, each with its place
 * in the picture of the paint. Triangles cuts a patch into indices of that list at a chosen
 * detail, while Hemmed makes a mesh with corners of its own. The finders look at the body along
 * one axis and mix the corners of the nearest triangle. They need the list and mBody, which the
 * constructor fills in that order.
 */
#include "content/cars/car_skin.h"

#include "content/cars/car_maths.h"

namespace {

// Where the patches lie in the picture.
constexpr std::array<Rect, 4> kAreas{{{0.004f, 0.005f, 0.992f, 0.195f},
                                      {0.004f, 0.21f, 0.992f, 0.175f},
                                      {0.004f, 0.395f, 0.74f, 0.1f},
                                      {0.756f, 0.395f, 0.24f, 0.1f}}};
constexpr float kHem = 0.004f;

Vector2 Within(const Rect& area, Vector2 share) {
  return {area.X + area.Width * share.x, area.Y + area.Height * share.y};
}

// Goes by length, not by number, so that uneven grid lines don't stretch the picture: with steps
// of 1 and 3 m, point 1 lies at 0.25. The path must have some length.
float ShareOfPath(const std::vector<Vector3>& path, int point) {
  float before = 0, whole = 0;
  for (size_t i = 1; i < path.size(); ++i) {
    whole += glm::distance(path[i - 1], path[i]);
    if (i == static_cast<size_t>(point)) before = whole;
  }
  return before / whole;
}

// The lines of a grid that are left at this detail.
std::vector<int> Kept(int count, CarDetail detail) {
  // Steps of 1, 2 or 4 lines. The last line is added in any case, or the patch would lose its
  // edge: 10 at Outline gives 0, 4, 8, 10.
  std::vector<int> kept;
  for (int i = 0; i < count; i += 1 << static_cast<int>(detail)) kept.push_back(i);
  kept.push_back(count);
  return kept;
}

}  // namespace

CarSkin::CarSkin(const CarShape& shape)
    : Shape(shape), Body(BodyForm(shape)), Cabin(CabinForm(shape, BodyForm(shape))) {
  // Wall and top must come first: Hit takes the corners before mFirst[kCabin] as the whole body.
  for (const int patch : {kWall, kTop, kCabin, kRoof}) {
    const HullGrid& grid = GridOf(patch);
    mFirst[static_cast<size_t>(patch)] = static_cast<uint32_t>(Surface.Corners.size());
    for (int i = 0; i <= grid.Columns; ++i)
      for (int j = 0; j <= grid.Rows; ++j)
        Surface.Corners.push_back(
            {grid.At(i, j).Position, grid.At(i, j).Normal, UvOf(patch, i, j), Vector2(i, j), patch});
  }
  mBody = Triangles(kWall, CarDetail::Fine);
  std::ranges::copy(Triangles(kTop, CarDetail::Fine), std::back_inserter(mBody));
}

const HullGrid& CarSkin::GridOf(int patch) const {
  return patch == kWall ? Body.Wall : patch == kTop ? Body.Top : patch == kCabin ? Cabin.Wall : Cabin.Top;
}

uint32_t CarSkin::Index(int patch, int column, int row) const {
  // Rows run fastest, as in the constructor's loops. A grid has one line more than it has rows:
  // with 4 rows, column 2 and row 3 are 13 after the first.
  return mFirst[static_cast<size_t>(patch)] + static_cast<uint32_t>(column * (GridOf(patch).Rows + 1) + row);
}

Vector2 CarSkin::UvOf(int patch, int column, int row) const {
  const HullGrid& grid = GridOf(patch);
  if (patch == kTop) return TopUv(grid.At(column, row).Position);
  // Across, all rows follow the middle one, so a column stands upright in the picture; down, each
  // column goes by its own length.
  const Vector2 share(ShareOfPath(grid.Row(grid.Rows / 2), column), ShareOfPath(grid.Column(column), row));
  return Within(kAreas[static_cast<size_t>(patch)], patch == kRoof ? Vector2(share.y, share.x) : share);
}

Vector2 CarSkin::TopUv(Vector3 place) const {
  return Within(kAreas[kTop],
                {Clamp01((Shape.NoseZ() - place.z) / Shape.Length), Clamp01(place.x / (Shape.Width / 2))});
}

Shell::Piece CarSkin::Triangles(Patch patch, CarDetail detail) const {
  const HullGrid& grid = GridOf(patch);
  const std::vector<int> columns = Kept(grid.Columns, detail), rows = Kept(grid.Rows, detail);
  Shell::Piece piece;
  for (size_t i = 1; i < columns.size(); ++i)
    for (size_t j = 1; j < rows.size(); ++j) {
      std::array corner{Index(patch, columns[i - 1], rows[j - 1]), Index(patch, columns[i], rows[j - 1]),
                        Index(patch, columns[i], rows[j]), Index(patch, columns[i - 1], rows[j])};
      if (patch == kTop || patch == kRoof) std::swap(corner[1], corner[3]);
      // Cut where the surface bends less: mirrored light then runs without teeth.
      const auto normal = [&](size_t k) { return Surface.Corners[corner[k]].Normal; };
      // The first cut runs from corner 0 to 2. Turning the four by one place moves it to 1 and 3
      // and keeps the way round.
      if (glm::dot(normal(0), normal(2)) < glm::dot(normal(1), normal(3)))
        std::ranges::rotate(corner, corner.begin() + 1);
      const auto [a, b, c, d] = corner;
      piece.insert(piece.end(), {a, b, c, a, c, d});
    }
  return piece;
}

MeshData CarSkin::Hemmed(CarDetail detail) const {
  MeshData mesh;
  for (const int patch : {kWall, kTop, kCabin, kRoof}) {
    const HullGrid& grid = GridOf(patch);
    // The outermost lines come twice, the second time further out in the picture.
    std::vector<int> columns = Kept(grid.Columns, detail), rows = Kept(grid.Rows, detail);
    for (std::vector<int>* lines : {&columns, &rows}) {
      lines->insert(lines->begin(), -1);
      lines->push_back(lines->back() + 1);
    }
    const auto first = static_cast<uint32_t>(mesh.Positions.size()),
               height = static_cast<uint32_t>(rows.size());
    for (const int column : columns)
      for (const int row : rows) {
        // The added lines -1 and count + 1 fall back on the edge here, so the hem has no width in
        // space, only in the picture.
        const int i = Clamp(column, 0, grid.Columns), j = Clamp(row, 0, grid.Rows);
        const Corner& corner = Surface.Corners[Index(patch, i, j)];
        // The roof lies turned in the picture, as in UvOf, so its hem must turn too.
        const Vector2 out = patch == kRoof ? Vector2(row - j, column - i) : Vector2(column - i, row - j);
        mesh.Positions.push_back(corner.Position);
        mesh.Normals.push_back(corner.Normal);
        mesh.Uv.push_back(corner.Uv + out * kHem);
        mesh.Uv2.emplace_back(patch, 0);
      }
    for (uint32_t i = 0; i + 1 < columns.size(); ++i)
      for (uint32_t j = 0; j + 1 < height; ++j) {
        const uint32_t at = first + i * height + j;
        mesh.AddQuad(at, at + height, at + height + 1, at + 1);
      }
  }
  return mesh;
}

// ---- Finding one's way

std::optional<CarSkin::Corner> CarSkin::Hit(const View& view, Vector2 place) const {
  std::vector<Vector3> seen;
  for (uint32_t i = 0; i < mFirst[kCabin]; ++i) seen.push_back(view(Surface.Corners[i].Position));
  std::optional<Corner> hit;
  float nearest = -1e9f;
  for (size_t i = 0; i < mBody.size(); i += 3) {
    const Vector3 a = seen[mBody[i]], ab = seen[mBody[i + 1]] - a, ac = seen[mBody[i + 2]] - a;
    const Vector2 to = place - Vector2(a);
    // Twice the area, with its sign. As u and v are divided by it, triangles count whichever way
    // they face, and only nearness decides.
    const float area = ab.x * ac.y - ab.y * ac.x;
    const float u = (to.x * ac.y - to.y * ac.x) / area, v = (ab.x * to.y - ab.y * to.x) / area;
    // Written as a negation so that a triangle seen edge-on, whose area is 0, drops out with its
    // NaN. The small margin closes the seams between neighbours.
    if (!(u >= -1e-3f && v >= -1e-3f && u + v <= 1.001f) || a.z + ab.z * u + ac.z * v < nearest) continue;
    nearest = a.z + ab.z * u + ac.z * v;
    const auto mixed = [&](auto Corner::* field) {
      const auto of = [&](size_t k) { return Surface.Corners[mBody[i + k]].*field; };
      return of(0) * (1 - u - v) + of(1) * u + of(2) * v;
    };
    hit = {mixed(&Corner::Position), glm::normalize(mixed(&Corner::Normal)), mixed(&Corner::Uv)};
  }
  return hit;
}

// Looks from the right: the largest x is nearest. Beside the body it falls back on a plain wall at
// half the width, without a place in the picture.
CarSkin::Corner CarSkin::OnFlank(float z, float y) const {
  return Hit([](const Vector3& p) { return Vector3(p.z, p.y, p.x); }, {z, y})
      .value_or(Corner{{Shape.Width / 2, y, z}, {1, 0, 0}});
}

CarSkin::Corner CarSkin::OnTop(float x, float z) const {
  return Hit([](const Vector3& p) { return Vector3(p.x, p.z, p.y); }, {x, z})
      .value_or(Corner{{x, Shape.BeltHeight, z}, {0, 1, 0}});
}

// The sign turns z round for the tail, where the smallest z is nearest.
CarSkin::Corner CarSkin::OnEnd(bool front, float x, float y) const {
  const float way = front ? 1 : -1;
  return Hit([=](const Vector3& p) { return Vector3(p.x, p.y, p.z * way); }, {x, y})
      .value_or(Corner{{x, y, front ? Shape.NoseZ() : Shape.TailZ()}, {0, 0, way}});
}

float CarSkin::EndHeight(bool front, float share) const {
  const float bottom = Body.Wall.At(front ? 0 : Body.Wall.Columns, 0).Position.y;
  return LerpUnclamped(bottom, front ? Shape.NoseHeight : Shape.TailHeight, share);
}
