/*
 * Turns the smooth surface of a car's right half into one mesh of four patches, whose corners also
 * know their place in the cage and in the paint's picture. The swelling over the wheels comes
 * first, because the patches copy points and normals and the surface is not looked at again. Each
 * patch is then joined into triangles and measured in metres. The picture is laid out last, since
 * its scale depends on the patches' extents. mGrids remembers where each patch starts among the
 * corners.
 */
#include "content/car_skin.h"

#include <algorithm>
#include <cmath>

// The skin keeps only a reference to the shape, which must outlive it.
CarSkin::CarSkin(const CarShape& shape, int steps) : mShape(shape) {
  SmoothSurface surface = MakeCarSurface(shape, steps);
  AddFlares(surface);
  for (int patch : {kSide, kTop, kFront, kRear}) {
    AddPatch(surface, patch);
    MeasureUv(patch);
  }
  LayOut();
}

// The body swells over the wheels.
void CarSkin::AddFlares(SmoothSurface& surface) const {
  const auto smooth = [](float from, float to, float value) {
    const float t = InverseLerp(from, to, value);
    return t * t * (3 - 2 * t);
  };
  for (Vector3& point : surface.Points)
    for (const auto& [z, flare] : {std::pair(mShape.Wheelbase / 2, mShape.FrontFlare),
                                   std::pair(-mShape.Wheelbase / 2, mShape.RearFlare)}) {
      // Distance from the wheel's centre, seen from the side. A wheel of 0.335 with a gap of 0.035
      // has an arch of 0.37: the flare is full up to 0.38 and gone at 0.65.
      const float distance = std::hypot(point.z - z, point.y - mShape.WheelRadius);
      const float near = 1 - smooth(ArchRadius() + 0.01f, ArchRadius() + 0.28f, distance);
      point.x += std::copysign(
          flare * near * smooth(mShape.Width * 0.3f, mShape.Width * 0.46f, std::abs(point.x)), point.x);
    }
  // The points have moved, so the normals must be made anew before a patch copies them.
  surface.MakeNormals();
}

void CarSkin::AddPatch(const SmoothSurface& surface, int patch) {
  const SmoothSurface::Patch grid = surface.GetPatch(patch);
  const auto first = static_cast<uint32_t>(Surface.Corners.size());
  mGrids[static_cast<size_t>(patch)] = {first, grid.Columns, grid.Rows, grid.Steps};
  for (int j = 0; j <= grid.Rows; ++j)
    for (int i = 0; i <= grid.Columns; ++i) {
      const uint32_t at = grid.At(i, j);
      // Counted in cells of the cage, so whole numbers are its lines: with 4 steps, i = 6 lies at
      // 1.5.
      const Vector2 place =
          Vector2(static_cast<float>(i), static_cast<float>(j)) / static_cast<float>(grid.Steps);
      Surface.Corners.push_back(
          {surface.Points[at], surface.Normals[at], Vector2(0), Vector2(0), place, patch});
    }
  // Where the skin is nearly flat, every second line is enough. Patches that meet leave out the same ones.
  enum Way { kAlong, kUp, kAcross };
  const auto keep = [&](int count, Way way) {
    std::vector<int> kept;
    for (int i = 0; i <= count; ++i) {
      const int cell = i / grid.Steps;
      const bool flat = way == kAlong ? cell >= kCowl && cell < kRoofEnd
                        : way == kUp  ? cell < kDoorTop
                                      : cell > 0;
      if (!flat || i % 2 == 0) kept.push_back(i);
    }
    return kept;
  };
  // Columns of the ends run upwards like the rows of the side, and their rows run across like
  // those of the top. Choosing by direction gives both sides of a seam the same lines.
  const bool isEnd = patch == kFront || patch == kRear;
  const std::vector<int> columns = keep(grid.Columns, isEnd ? kUp : kAlong);
  const std::vector<int> rows = keep(grid.Rows, patch == kSide ? kUp : kAcross);
  for (size_t j = 0; j + 1 < rows.size(); ++j)
    for (size_t i = 0; i + 1 < columns.size(); ++i) {
      const auto at = [&](size_t column, size_t row) {
        return first + static_cast<uint32_t>(rows[row] * (grid.Columns + 1) + columns[column]);
      };
      std::array corner{at(i, j), at(i + 1, j), at(i + 1, j + 1), at(i, j + 1)};
      if (patch == kRear) std::swap(corner[1], corner[3]);
      // Cut where the surface bends less: mirrored light then runs without teeth.
      const auto normal = [&](size_t k) { return Surface.Corners[corner[k]].Normal; };
      // The triangles share the line from corner 0 to corner 2. If the normals differ more there,
      // all corners move on by one, which cuts from 1 to 3 and keeps the winding.
      if (glm::dot(normal(0), normal(2)) < glm::dot(normal(1), normal(3)))
        std::ranges::rotate(corner, corner.begin() + 1);
      const auto [a, b, c, d] = corner;
      All.insert(All.end(), {a, b, c, a, c, d});
    }
}

// ---- Texture coordinates. All of the skin lies flat in one square picture, in true size: from below, the
// right side, the left side, the top, and the two ends. Writing reads the right way round on each.

// In metres. Sides and top are measured along one line, and from there up or inwards; the ends from the
// middle, and from the shoulder up and down.
void CarSkin::MeasureUv(int patch) {
  const Grid& grid = mGrids[static_cast<size_t>(patch)];
  const bool isEnd = patch == kFront || patch == kRear;
  const int row = patch == kSide ? kShoulder * grid.Steps : grid.Rows,
            column = isEnd ? kShoulder * grid.Steps : 0;
  // Length along the skin, negative when it runs backwards: from 2 to 5 adds three edges, from 5
  // to 2 gives minus the same sum.
  const auto along = [&](int j, int from, int to) {
    float length = 0;
    for (int i = std::min(from, to); i < std::max(from, to); ++i)
      length += glm::length(At(patch, i + 1, j).Position - At(patch, i, j).Position);
    return from < to ? length : -length;
  };
  const auto up = [&](int i, int from, int to) {
    float length = 0;
    for (int j = std::min(from, to); j < std::max(from, to); ++j)
      length += glm::length(At(patch, i, j + 1).Position - At(patch, i, j).Position);
    return from < to ? length : -length;
  };
  for (int j = 0; j <= grid.Rows; ++j)
    for (int i = 0; i <= grid.Columns; ++i) {
      Vector2& uv = Surface.Corners[grid.First + static_cast<uint32_t>(j * (grid.Columns + 1) + i)].Uv;
      if (isEnd) {
        // Seen from ahead, the right half lies left of the middle, hence the minus; from behind it
        // lies to the right.
        const float across = up(column, j, grid.Rows);
        uv = {patch == kFront ? -across : across, At(patch, column, j).Position.y + along(j, column, i)};
      } else {
        // Along the car the front is 0 and the rear negative. On the top the middle line is 0 and
        // the roof's edge negative, which is why LayOut doubles low[kTop].y.
        uv = {-along(row, 0, i), up(i, row, j) + (patch == kSide ? At(patch, i, row).Position.y : 0.0f)};
      }
    }
}

void CarSkin::LayOut() {
  constexpr float gap = 0.03f;
  std::array<Vector2, 4> low, high;
  for (size_t patch = 0; patch < 4; ++patch) low[patch] = Vector2(1000), high[patch] = Vector2(-1000);
  for (const Corner& corner : Surface.Corners) {
    const auto patch = static_cast<size_t>(corner.Patch);
    low[patch] = glm::min(low[patch], corner.Uv);
    high[patch] = glm::max(high[patch], corner.Uv);
  }
  const Vector2 side = high[kSide] - low[kSide] + gap;
  const float top = gap - low[kTop].y * 2, ends = side.y * 2 + top;
  const float frontMiddle = gap / 2 - low[kFront].x, rearMiddle = frontMiddle * 2 + gap / 2 + high[kRear].x;
  const float endHeight = std::max(high[kFront].y - low[kFront].y, high[kRear].y - low[kRear].y) + gap;
  const float size = std::max({ends + endHeight, side.x, high[kTop].x - low[kTop].x + gap});
  const std::array offsets{Vector2(gap / 2) - low[kSide],
                           Vector2(gap / 2 - low[kTop].x, side.y * 2 + top / 2),
                           Vector2(frontMiddle, ends + gap / 2 - low[kFront].y),
                           Vector2(rearMiddle, ends + gap / 2 - low[kRear].y)};
  for (Corner& corner : Surface.Corners) {
    const Vector2 uv = corner.Uv + offsets[static_cast<size_t>(corner.Patch)];
    corner.Uv = uv / size;
    // The side moves up by one band and is turned front to back. The others are mirrored about
    // their middle, where both halves get the same coordinates and so meet without a seam.
    switch (corner.Patch) {  // the same place of the left half
      case kSide:
        corner.Uv2 = Vector2(side.x - uv.x, side.y + uv.y) / size;
        break;
      case kTop:
        corner.Uv2 = Vector2(uv.x, 2 * offsets[kTop].y - uv.y) / size;
        break;
      case kFront:
        corner.Uv2 = Vector2(2 * frontMiddle - uv.x, uv.y) / size;
        break;
      default:
        corner.Uv2 = Vector2(2 * rearMiddle - uv.x, uv.y) / size;
    }
  }
}

// ---- Finding one's way

float CarSkin::LineOf(const Corner& at) {
  return at.Patch == kSide ? at.Place.y : at.Patch == kTop ? static_cast<float>(kRail) : at.Place.x;
}

// Halves the range of columns until z lies between two neighbours, which needs z to fall from
// column to column. With 2, 1, 0, -1, -2 and 0.5 sought, it ends between columns 1 and 2.
float CarSkin::LineHeight(int line, float z) const {
  const Grid& grid = mGrids[kSide];
  const int row = line * grid.Steps;
  int low = 0, high = grid.Columns;
  while (high - low > 1) {
    const int middle = (low + high) / 2;
    (At(kSide, middle, row).Position.z > z ? low : high) = middle;
  }
  const Vector3 &a = At(kSide, low, row).Position, &b = At(kSide, high, row).Position;
  return Lerp(a.y, b.y, InverseLerp(a.z, b.z, z));
}

// Measures straight across in x, not along the skin, from the edge at the same station. The place
// must be on the top.
float CarSkin::FromRail(const Corner& at) const {
  const Grid& grid = mGrids[kTop];
  const float place = at.Place.x * static_cast<float>(grid.Steps);
  const int column = Clamp(static_cast<int>(place), 0, grid.Columns - 1);
  const float edge = Lerp(At(kTop, column, 0).Position.x, At(kTop, column + 1, 0).Position.x,
                          place - static_cast<float>(column));
  return edge - at.Position.x;
}

float CarSkin::Behind(const Corner& at, int station) const {
  const Grid& grid = mGrids[kTop];
  const float place = at.Place.x * static_cast<float>(grid.Steps),
              start = static_cast<float>(station * grid.Steps);
  const float low = std::min(place, start), high = std::max(place, start);
  float length = 0;
  // Adds whole and partial cells: from 4 to 5.5 that is all of cell 4 and half of cell 5.
  for (int i = static_cast<int>(low); static_cast<float>(i) < high; ++i) {
    const float part = std::min(high, static_cast<float>(i + 1)) - std::max(low, static_cast<float>(i));
    length += part * glm::length(At(kTop, i + 1, grid.Rows).Position - At(kTop, i, grid.Rows).Position);
  }
  return place < start ? -length : length;
}

// Compares corners only, so the answer is as exact as the grid is fine. The reference points into
// Surface.Corners and ends when that vector grows.
const CarSkin::Corner& CarSkin::Nearest(int patch, Vector3 place) const {
  const Grid& grid = mGrids[static_cast<size_t>(patch)];
  const auto first = Surface.Corners.begin() + grid.First;
  return *std::min_element(first, first + (grid.Columns + 1) * (grid.Rows + 1),
                           [&](const Corner& a, const Corner& b) {
                             return glm::distance(a.Position, place) < glm::distance(b.Position, place);
                           });
}
