/*
 * Holds a surface as one list of corners, into which pieces point with three indexes for each
 * triangle. Refine halves sides near the place where a field is zero, and Cut splits a piece
 * there, so refining first gives a truer edge. Cut can also list the edges of the split, along
 * which Mould draws a profile; Draw turns a piece into a mesh. Refine and Cut add corners at the
 * end and leave the old ones alone, so the indexes of other pieces stay good.
 */
#include "content/cars/shell.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "content/mesh_making.h"

namespace {

constexpr uint32_t kWhole = UINT32_MAX;     // in place of the middle of a side that isn't halved
constexpr size_t kMostCorners = 1'000'000;  // many times those of any car

// A triangle as one to four, by the middles of its sides.
void AddDivided(Shell::Piece& piece, std::array<uint32_t, 3> corner, std::array<uint32_t, 3> half) {
  const auto count = 3 - std::ranges::count(half, kWhole);
  // Turned so that a single halved side comes first, and a single whole one last.
  while ((count == 1 && half[0] == kWhole) || (count == 2 && half[2] != kWhole)) {
    // half[i] lies between corner[i] and the next corner, so both have to turn together. A turn
    // keeps the way round, and with it the side that the triangle faces.
    std::ranges::rotate(corner, corner.begin() + 1);
    std::ranges::rotate(half, half.begin() + 1);
  }
  const auto [a, b, c] = corner;
  const auto [ab, bc, ca] = half;
  if (count == 0) piece.insert(piece.end(), {a, b, c});
  if (count == 1) piece.insert(piece.end(), {a, ab, c, ab, b, c});
  if (count == 2) piece.insert(piece.end(), {ab, b, bc, a, ab, bc, a, bc, c});
  if (count == 3) piece.insert(piece.end(), {a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca});
}

}  // namespace

// The patch can't be blended and is that of a, so the order of a and b matters. Blending shortens
// normals that differ, hence the normalizing.
Shell::Corner Shell::Between(uint32_t a, uint32_t b, float t) const {
  const Corner &from = Corners[a], &to = Corners[b];
  return {LerpUnclamped(from.Position, to.Position, t),
          glm::normalize(LerpUnclamped(from.Normal, to.Normal, t)), LerpUnclamped(from.Uv, to.Uv, t),
          LerpUnclamped(from.Place, to.Place, t), from.Patch};
}

// A side is halved or not whichever triangle asks, so neighbours keep fitting together.
void Shell::Refine(Piece& piece, const Field& field, float length, float tolerance) {
  std::vector<float> values;
  const auto valueAt = [&](uint32_t corner) {
    // NAN marks a corner whose field hasn't been asked for. The list grows with the corners, and
    // what it holds stays right because old corners don't change.
    if (corner >= values.size()) values.resize(Corners.size(), NAN);
    if (std::isnan(values[corner])) values[corner] = field(Corners[corner]);
    return values[corner];
  };
  for (bool isDone = false; !isDone;) {
    isDone = true;
    // New for each pass. A refusal is kept too, as kWhole, so the second triangle at a side gets
    // the same answer as the first.
    std::map<std::pair<uint32_t, uint32_t>, uint32_t> middles;
    const auto middle = [&](uint32_t a, uint32_t b) {
      const float size = glm::distance(Corners[a].Position, Corners[b].Position);
      // Long sides are halved only near the zero: one of 0.1 stays whole if its nearer end has a
      // value beyond 0.15.
      if (size <= length || std::min(std::abs(valueAt(a)), std::abs(valueAt(b))) > size * 1.5f) return kWhole;
      const auto [found, isNew] = middles.emplace(std::minmax(a, b), kWhole);
      if (!isNew) return found->second;
      const Corner corner = Between(std::min(a, b), std::max(a, b), 0.5f);
      const float value = field(corner);
      // Far from zero, or straight enough, the side stays whole. On a side of 0.05 with ends of
      // -0.02 and 0.02, a middle of 0.005 is that much off the straight line, so a tolerance of
      // 0.004 has it halved.
      if (std::abs(value) > size * 0.6f || std::abs(value - (valueAt(a) + valueAt(b)) / 2) < tolerance)
        return kWhole;
      found->second = static_cast<uint32_t>(Corners.size());
      Corners.push_back(corner);
      isDone = false;
      return found->second;
    };
    Piece finer;
    for (size_t i = 0; i + 2 < piece.size(); i += 3) {
      const std::array corner{piece[i], piece[i + 1], piece[i + 2]};
      AddDivided(finer, corner,
                 {middle(corner[0], corner[1]), middle(corner[1], corner[2]), middle(corner[2], corner[0])});
    }
    piece = std::move(finer);
    if (Corners.size() > kMostCorners)
      throw std::runtime_error("the measures of its body don't fit each other");
  }
}

// The field is seldom straight, so the place is refined.
Shell::Corner Shell::Crossing(uint32_t a, uint32_t b, float lowValue, float highValue,
                              const Field& field) const {
  float low = 0, high = 1;
  Corner corner;
  for (int i = 0; i < 4; ++i) {
    // Where a straight line between the two values would cross zero: -1 and 3 give 0.25. The
    // values must have opposite signs, or the divisor could be zero.
    const float t = low + (high - low) * lowValue / (lowValue - highValue);
    corner = Between(a, b, t);
    const float here = field(corner);
    if (std::abs(here) < 1e-5f) break;
    if ((here < 0) == (lowValue < 0)) {
      low = t, lowValue = here;
    } else {
      high = t, highValue = here;
    }
  }
  return corner;
}

Shell::Piece Shell::Cut(Piece& piece, const Field& field, Edges* rim) {
  std::vector<float> values(Corners.size(), NAN);
  const auto value = [&](uint32_t corner) {
    if (std::isnan(values[corner])) {
      const float found = field(Corners[corner]);
      // A corner on the cut is pushed just outside. So no value is zero, and a divided side has a
      // true change of sign for Crossing.
      values[corner] = std::abs(found) < 1e-5f ? 1e-5f : found;
    }
    return values[corner];
  };
  std::map<std::pair<uint32_t, uint32_t>, uint32_t> cuts;
  const auto between = [&](uint32_t a, uint32_t b) {
    // One order for both triangles at a side, so they share the cut corner and no gap opens.
    if (a > b) std::swap(a, b);
    const auto [found, isNew] = cuts.emplace(std::pair(a, b), static_cast<uint32_t>(Corners.size()));
    if (isNew) Corners.push_back(Crossing(a, b, value(a), value(b), field));
    return found->second;
  };

  Piece inside, outside;
  for (size_t i = 0; i + 2 < piece.size(); i += 3) {
    const std::array triangle{piece[i], piece[i + 1], piece[i + 2]};
    int within = 0;
    for (uint32_t corner : triangle) within += value(corner) < 0;
    if (within == 0 || within == 3) {
      Piece& target = within ? inside : outside;
      target.insert(target.end(), triangle.begin(), triangle.end());
      continue;
    }
    // One corner stands alone on its side.
    size_t alone = 0;
    while ((value(triangle[alone]) < 0) != (within == 1)) ++alone;
    const uint32_t a = triangle[alone], b = triangle[(alone + 1) % 3], c = triangle[(alone + 2) % 3];
    const uint32_t ab = between(a, b), ac = between(a, c);
    Piece &tip = within == 1 ? inside : outside, &rest = within == 1 ? outside : inside;
    tip.insert(tip.end(), {a, ab, ac});
    rest.insert(rest.end(), {ab, b, c, ab, c, ac});
    // Both cases follow the edge the way the inside triangle goes round, so the rim runs in one
    // direction, which Mould depends on.
    if (rim) rim->push_back(within == 1 ? std::pair(ab, ac) : std::pair(ac, ab));
  }
  piece = std::move(outside);
  return inside;
}

MeshData Shell::Draw(const Piece& piece, const Move& offset) const {
  MeshData mesh;
  // A corner enters the mesh when it is first met, so the mesh has none that the piece doesn't
  // use.
  std::vector<uint32_t> places(Corners.size(), UINT32_MAX);
  const auto place = [&](uint32_t corner) {
    const Corner& from = Corners[corner];
    if (places[corner] == UINT32_MAX)
      places[corner] =
          AddCorner(mesh, from.Position + (offset ? offset(from) : Vector3(0)), from.Normal, from.Uv);
    return places[corner];
  };
  for (size_t i = 0; i + 2 < piece.size(); i += 3) {
    const uint32_t a = place(piece[i]), b = place(piece[i + 1]), c = place(piece[i + 2]);
    mesh.AddTriangle(a, b, c);
  }
  return mesh;
}

MeshData Shell::Mould(const Edges& rim, const std::vector<Vector2>& profile, const Move& out) const {
  // The way along the rim, taken over a stretch of it: single edges may be tiny, and point anywhere.
  const auto along = [&](const Corner& corner) {
    Vector3 sum(0);
    for (const auto& [a, b] : rim) {
      const Vector3 from = Corners[a].Position, to = Corners[b].Position;
      const float away = std::min(glm::distance(from, corner.Position), glm::distance(to, corner.Position));
      if (away < 0.012f) sum += glm::normalize(to - from + 1e-9f) * std::min(glm::distance(from, to), 0.012f);
    }
    // With the way along x alone, the inward direction of the section has no x part and stays in
    // the middle plane.
    return corner.Position.x < 1e-4f ? Vector3(sum.x, 0, 0) : sum;  // the other half joins here
  };
  const std::vector<ProfilePoint> points = WithNormals(profile);
  MeshData mesh;
  std::map<uint32_t, uint32_t> firsts;
  const auto section = [&](uint32_t index) {
    const auto [found, isNew] = firsts.emplace(index, static_cast<uint32_t>(mesh.Positions.size()));
    if (!isNew) return found->second;
    const Corner& corner = Corners[index];
    // Square to the way along the rim, so turning the edges round would point it to the other
    // side. The tiny addition avoids dividing by zero.
    const Vector3 up = out ? out(corner) : corner.Normal,
                  in = glm::normalize(glm::cross(up, along(corner)) + 1e-9f);
    for (const ProfilePoint& point : points)
      AddCorner(mesh, corner.Position + in * point.Place.x + up * point.Place.y,
                glm::normalize(in * point.Normal.x + up * point.Normal.y), corner.Uv);
    return found->second;
  };
  for (const auto& [a, b] : rim) {
    const uint32_t from = section(a), to = section(b);
    // Two points in one place would give a quad without area.
    for (uint32_t k = 0; k + 1 < points.size(); ++k)
      if (points[k].Place != points[k + 1].Place) mesh.AddQuad(from + k, to + k, to + k + 1, from + k + 1);
  }
  return mesh;
}
