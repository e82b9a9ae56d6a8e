/*
 * Divides and cuts a triangle skin along the zero line of a field and turns the pieces into mesh
 * triangles. Pieces are lists of numbers into the shared Corners, to which Refine and Cut append
 * without moving or removing any, so numbers held by other pieces stay good. The usual path is
 * Refine, so that the triangles can follow the line, then Cut, whose rim goes to DrawWall while
 * the pieces go to Draw. References into Corners don't survive an append, so new corners are built
 * as copies first.
 */
#include "content/shell.h"

#include <algorithm>
#include <cmath>
#include <map>

// Blending shortens a normal, so it is brought back to length 1; the two normals must not cancel
// each other out. The patch can't be blended and is that of a, which is why callers put the
// smaller number first: both triangles at a side then get the same corner.
Shell::Corner Shell::Between(uint32_t a, uint32_t b, float t) const {
  const Corner &from = Corners[a], &to = Corners[b];
  return {LerpUnclamped(from.Position, to.Position, t),
          glm::normalize(LerpUnclamped(from.Normal, to.Normal, t)),
          LerpUnclamped(from.Uv, to.Uv, t),
          LerpUnclamped(from.Uv2, to.Uv2, t),
          LerpUnclamped(from.Place, to.Place, t),
          from.Patch};
}

// A side is halved or not whichever triangle asks, so neighbours keep fitting together.
void Shell::Refine(Piece& piece, float length, const Field& field, bool inside) {
  constexpr uint32_t whole = UINT32_MAX;
  // Each pass halves a side at most once, and the loop ends with a pass that adds no corner. With
  // a length of 0.3 a side of 1 becomes 0.5, then 0.25. The length must be above 0, or there is no
  // end to it.
  for (bool isDone = false; !isDone;) {
    isDone = true;
    std::map<std::pair<uint32_t, uint32_t>, uint32_t> middles;
    const auto middle = [&](uint32_t a, uint32_t b) {
      // The first triangle to ask decides for the side, and the second gets the stored answer. The
      // entry starts as whole, so the early returns below need not store anything. Sides of other
      // pieces aren't known here: dividing after a cut would put corners on one side of the seam
      // alone.
      const auto [found, isNew] = middles.emplace(std::minmax(a, b), whole);
      const float size = glm::distance(Corners[a].Position, Corners[b].Position);
      if (!isNew || size <= length) return found->second;
      const Corner corner = Between(std::min(a, b), std::max(a, b), 0.5f);
      const float value = field(corner);
      // The field is taken as a distance. If it is above 0.6 of the side at the middle, the line
      // lies beyond both ends: a side of 0.1 with 0.07 at its middle stays whole. With inside set,
      // a deep negative value doesn't stop the dividing.
      if (inside ? value > size * 0.6f : std::abs(value) > size * 0.6f) return whole;
      const float straight = (field(Corners[a]) + field(Corners[b])) / 2;
      // Where the field runs nearly straight along the side, a straight cut is close enough. Ends
      // of -0.01 and 0.03 promise 0.01; a middle of 0.0105 is only 0.0005 off, so nothing is
      // gained by halving.
      if (!inside && std::abs(value - straight) < 0.0012f) return whole;
      found->second = static_cast<uint32_t>(Corners.size());
      Corners.push_back(corner);
      isDone = false;
      return found->second;
    };
    Piece finer;
    for (size_t i = 0; i + 2 < piece.size(); i += 3) {
      std::array corner{piece[i], piece[i + 1], piece[i + 2]};
      std::array half{middle(corner[0], corner[1]), middle(corner[1], corner[2]),
                      middle(corner[2], corner[0])};
      const auto count = std::ranges::count_if(half, [](uint32_t at) { return at != whole; });
      // Turned so that a single halved side comes first, and a single whole one last.
      while ((count == 1 && half[0] == whole) || (count == 2 && half[2] != whole)) {
        // Both turn together, so that half[i] stays between corner[i] and the next one, and the
        // triangle keeps facing the same way. Halves of {whole, whole, 9} become {9, whole, whole}
        // after two turns.
        std::ranges::rotate(corner, corner.begin() + 1);
        std::ranges::rotate(half, half.begin() + 1);
      }
      const auto [a, b, c] = corner;
      const auto [ab, bc, ca] = half;
      switch (count) {
        case 0:
          finer.insert(finer.end(), {a, b, c});
          break;
        case 1:
          finer.insert(finer.end(), {a, ab, c, ab, b, c});
          break;
        case 2:
          finer.insert(finer.end(), {ab, b, bc, a, ab, bc, a, bc, c});
          break;
        default:
          finer.insert(finer.end(), {a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca});
      }
    }
    piece = std::move(finer);
  }
}

Shell::Piece Shell::Cut(Piece& piece, const Field& field, Edges* rim) {
  std::vector<float> values(Corners.size(), NAN);
  const auto value = [&](uint32_t corner) {
    if (std::isnan(values[corner])) {
      const float found = field(Corners[corner]);
      // No corner may lie on the line itself. A value of -0.000004 becomes 0.00001 and counts as
      // outside, so the two ends of a cut side have clearly different values and the division in
      // between can't be by 0.
      values[corner] = std::abs(found) < 1e-5f ? 1e-5f : found;
    }
    return values[corner];
  };
  // The corner where the line between two others is cut. The field is seldom straight, so the place is
  // refined.
  std::map<std::pair<uint32_t, uint32_t>, uint32_t> cuts;
  const auto between = [&](uint32_t a, uint32_t b) {
    if (a > b) std::swap(a, b);
    // The number is given out before the corner exists, so nothing may be added to Corners until
    // the push below.
    const auto [found, isNew] = cuts.emplace(std::pair(a, b), static_cast<uint32_t>(Corners.size()));
    if (!isNew) return found->second;
    float low = 0, high = 1, lowValue = value(a), highValue = value(b);
    Corner corner;
    for (int i = 0; i < 4; ++i) {
      // Guesses where a straight field would be 0: from -1 to 3 that is a quarter of the way. The
      // guess then replaces the end with its own sign, so the line stays between low and high.
      // After four guesses the last one is taken.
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
    Corners.push_back(corner);
    return found->second;
  };

  Piece inside, outside;
  for (size_t i = 0; i + 2 < piece.size(); i += 3) {
    const std::array triangle{piece[i], piece[i + 1], piece[i + 2]};
    int within = 0;
    for (uint32_t corner : triangle) within += value(corner) < 0;
    // Three corners on one side go there undivided, even if the line dips into the triangle
    // between them. That is why the skin must be fine enough before it is cut.
    if (within == 0 || within == 3) {
      Piece& target = within ? inside : outside;
      target.insert(target.end(), triangle.begin(), triangle.end());
      continue;
    }
    // One corner stands alone on its side.
    size_t alone = 0;
    while ((value(triangle[alone]) < 0) != (within == 1)) ++alone;
    // Named in the triangle's own order, so the tip and the two triangles of the rest face the
    // same way as before.
    const uint32_t a = triangle[alone], b = triangle[(alone + 1) % 3], c = triangle[(alone + 2) % 3];
    const uint32_t ab = between(a, b), ac = between(a, c);
    Piece &tip = within == 1 ? inside : outside, &rest = within == 1 ? outside : inside;
    tip.insert(tip.end(), {a, ab, ac});
    rest.insert(rest.end(), {ab, b, c, ab, c, ac});
    // In both cases the edge runs as it does in the triangle on the inside, which keeps the inside
    // on the same hand. Edges come in the order of the triangles, not as a chain.
    if (rim) rim->push_back(within == 1 ? std::pair(ab, ac) : std::pair(ac, ab));
  }
  piece = std::move(outside);
  return inside;
}

// Corners shared within the piece become one point of the mesh, but each call makes its own
// points, so two pieces can move apart. The offset leaves normals as they are. The mesh's four
// lists must be equally long beforehand, as one number serves them all.
void Shell::Draw(const Piece& piece, MeshData& mesh, size_t part, const Move& offset) const {
  std::map<uint32_t, uint32_t> places;
  const auto place = [&](uint32_t corner) {
    const auto [found, isNew] = places.emplace(corner, static_cast<uint32_t>(mesh.Positions.size()));
    if (isNew) {
      const Corner& from = Corners[corner];
      mesh.Positions.push_back(from.Position + (offset ? offset(from) : Vector3(0)));
      mesh.Normals.push_back(from.Normal);
      mesh.Uv.push_back(from.Uv);
      mesh.Uv2.push_back(from.Uv2);
    }
    return found->second;
  };
  for (size_t i = 0; i + 2 < piece.size(); i += 3) {
    const uint32_t a = place(piece[i]), b = place(piece[i + 1]), c = place(piece[i + 2]);
    mesh.AddTriangle(a, b, c, part);
  }
}

// An empty from means the skin itself, but to is called untested and must be set. Swapping the two
// turns the wall to face the other way.
void Shell::DrawWall(const Edges& rim, const Move& from, const Move& to, MeshData& mesh, size_t part) const {
  for (const auto& [a, b] : rim) {
    const Corner &start = Corners[a], &end = Corners[b];
    const std::array places{start.Position + (from ? from(start) : Vector3(0)),
                            end.Position + (from ? from(end) : Vector3(0)), end.Position + to(end),
                            start.Position + to(start)};
    const Vector3 normal = glm::cross(places[1] - places[0], places[2] - places[0]) +
                           glm::cross(places[2] - places[0], places[3] - places[0]);
    // Without any depth or length there is no direction to face, and normalising would divide by
    // almost 0.
    if (glm::length(normal) < 1e-9f) continue;
    const auto first = static_cast<uint32_t>(mesh.Positions.size());
    for (size_t i = 0; i < 4; ++i) {
      mesh.Positions.push_back(places[i]);
      mesh.Normals.push_back(glm::normalize(normal));
      mesh.Uv.push_back(i == 0 || i == 3 ? start.Uv : end.Uv);
      mesh.Uv2.push_back(i == 0 || i == 3 ? start.Uv2 : end.Uv2);
    }
    mesh.AddQuad(first, first + 1, first + 2, first + 3, part);
  }
}
