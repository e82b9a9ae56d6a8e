/*
 * Builds the parts of a wheel from two kinds of pieces: lines turned around the x axis, and bars
 * of flat faces strung from ring to ring. Both append to a mesh and count their indices from its
 * present size, so that pieces can follow one another. The tyre is turned first, then gets texture
 * coordinates by radius and loses its colours; the rim keeps its colours and gains spokes, hub and
 * nuts.
 */
#include "content/car_wheel.h"

#include "content/car_model.h"

// The direction of the line decides where the skin faces: running towards +x it faces away from
// the axle, running in to the axle it faces +x. It needs at least two points, and neighbours must
// differ, or there is no direction to normalise.
void AddLathe(MeshData& mesh, const std::vector<Vector2>& line, int segments, Colour colour, Vector2 uv) {
  const auto normalOf = [&](size_t i) {  // of the piece from i to i + 1
    const Vector2 along = glm::normalize(line[i + 1] - line[i]);
    return Vector2(along.y, -along.x);
  };
  std::vector<std::pair<Vector2, Vector2>> rings;  // place and normal
  for (size_t i = 0; i < line.size(); ++i) {
    const Vector2 before = normalOf(i ? i - 1 : 0), after = normalOf(i + 1 < line.size() ? i : i - 1);
    // An inner point gives two rings, with one normal if the line bends softly and two if not;
    // each end gives one ring. The tyre's 12 points make 22 rings.
    if (glm::dot(before, after) > 0.76f) {
      rings.emplace_back(line[i], glm::normalize(before + after));
      if (i > 0 && i + 1 < line.size()) rings.push_back(rings.back());
    } else {
      rings.emplace_back(line[i], before);
      rings.emplace_back(line[i], after);
    }
  }
  const auto first = static_cast<uint32_t>(mesh.Positions.size());
  const auto columns = static_cast<uint32_t>(segments + 1);
  for (const auto& [place, normal] : rings)
    for (int k = 0; k <= segments; ++k) {
      const float angle = static_cast<float>(k) / static_cast<float>(segments) * 2 * kPi;
      const float y = std::cos(angle), z = std::sin(angle);
      mesh.Positions.emplace_back(place.y, place.x * y, place.x * z);
      mesh.Normals.emplace_back(normal.y, normal.x * y, normal.x * z);
      mesh.Uv.push_back(uv);
      mesh.Colours.push_back(colour);
    }
  for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring) {
    // Twin rings lie in the same place and have nothing between them: of the tyre's 21 gaps, 11
    // are drawn.
    if (rings[ring].first == rings[ring + 1].first) continue;
    for (uint32_t k = 0; k + 1 < columns; ++k) {
      const uint32_t a = first + ring * columns + k;
      mesh.AddQuad(a, a + 1, a + columns + 1, a + columns);
    }
  }
}

MeshData MakeTyre(const WheelSize& size, int segments) {
  MeshData mesh;
  const float r = size.Radius, rim = size.RimRadius, half = size.Width / 2, wall = r - rim;
  AddLathe(mesh,
           {{rim - 0.004f, -half * 0.86f},
            {rim + wall * 0.35f, -half},
            {r - 0.03f, -half * 0.98f},
            {r - 0.01f, -half * 0.9f},
            {r - 0.001f, -half * 0.74f},
            {r, 0.0f},
            {r - 0.001f, half * 0.74f},
            {r - 0.01f, half * 0.9f},
            {r - 0.03f, half * 0.98f},
            {rim + wall * 0.35f, half},
            {rim + 0.008f, half * 0.94f},
            {rim - 0.004f, half * 0.86f}},
           segments, Colours::White);
  // The brake disc, and the dark of the barrel behind it.
  const float face = half * 0.1f;
  AddLathe(mesh, {{rim * 0.82f, face - 0.028f}, {rim * 0.82f, face}, {0.02f, face}}, segments,
           Colours::White);
  AddLathe(mesh, {{rim * 0.97f, -half * 0.2f}, {0.01f, -half * 0.2f}}, segments / 2, Colours::White);
  // Seen from its outside, the wheel is painted like a plate: tyre up to 1, rim up to 0.71, and the disc
  // within.
  const float discShare = 0.56f / (rim * 0.82f);
  for (size_t i = 0; i < mesh.Positions.size(); ++i) {
    const Vector3 at = mesh.Positions[i];
    const float from = std::hypot(at.y, at.z);
    // The plate behind the disc must stay out of this, which holds for widths above 0.2. At 0.24
    // the disc's range is -0.018 to 0.013 and the plate lies at -0.024. The radius keeps out the
    // middle of the tread, whose x is 0 too.
    const bool isDisc = at.x > face - 0.03f && at.x <= face + 0.001f && from < rim * 0.83f;
    // The disc ends at 0.56, and what else lies inside the rim shares the one ring at 0.65. The
    // rubber runs from 0.71 at the rim to 0.99 at the tread, still inside the picture.
    const float share = isDisc                ? from * discShare
                        : from <= rim * 0.99f ? 0.65f
                                              : 0.71f + (from - rim) / wall * 0.28f;
    const Vector2 way = from > 0 ? Vector2(at.z, at.y) / from : Vector2(0);
    mesh.Uv[i] = Vector2(0.5f) + way * (0.5f * share);
  }
  mesh.Colours.clear();
  return mesh;
}

namespace {

// A bar from one ring of corners to the next; each ring has the same number, clockwise seen from its end.
void AddBar(MeshData& mesh, const std::vector<std::vector<Vector3>>& rings, Colour colour) {
  // The first and last corner of a ring are not joined, so that side stays open. Each face has its
  // own four corners and one normal, which keeps the edges hard; the tiny offset gives a face
  // without area something to normalise.
  for (size_t i = 0; i + 1 < rings.size(); ++i)
    for (size_t k = 0; k + 1 < rings[i].size(); ++k) {
      const std::array corners{rings[i][k], rings[i + 1][k], rings[i + 1][k + 1], rings[i][k + 1]};
      const Vector3 normal =
          glm::normalize(glm::cross(corners[1] - corners[0], corners[3] - corners[0]) + Vector3(1e-9f, 0, 0));
      const auto first = static_cast<uint32_t>(mesh.Positions.size());
      for (const Vector3& corner : corners) {
        mesh.Positions.push_back(corner);
        mesh.Normals.push_back(normal);
        mesh.Colours.push_back(colour);
        mesh.Uv.emplace_back(0, 0);
      }
      mesh.AddQuad(first, first + 1, first + 2, first + 3);
    }
}

}  // namespace

MeshData MakeRim(const WheelSize& size, const CarShape& shape, int segments) {
  MeshData mesh;
  const float r = size.RimRadius, half = size.Width / 2, lip = half * 0.9f;
  const Colour metal = shape.RimTint, dark = metal * 0.35f;
  // Lip and barrel.
  AddLathe(mesh,
           {{r - 0.004f, lip - 0.02f},
            {r + 0.006f, lip},
            {r - 0.004f, lip + 0.004f},
            {r - 0.016f, lip - 0.004f},
            {r - 0.026f, lip - 0.03f},
            {r - 0.035f, -half * 0.2f}},
           segments, metal);
  const int spokes = shape.Spokes;
  const float hubX = half * 0.62f - shape.RimDish, hub = 0.075f, end = r - 0.02f, endX = lip - 0.03f;
  for (int i = 0; i < spokes; ++i) {
    // Angles are in degrees, inner and outer are half widths: 0.035 at the outer end makes a spoke
    // 7 cm wide there.
    const auto addSpoke = [&](float fromAngle, float toAngle, float inner, float outer) {
      std::vector<std::vector<Vector3>> rings;
      constexpr int steps = 5;
      for (int k = 0; k <= steps; ++k) {
        // Starts at 0.0525, within the hub's 0.075, so the hub's cover lies over the open end.
        const float t = static_cast<float>(k) / steps, radius = hub * 0.7f + (end - hub * 0.7f) * t;
        const float angle = (fromAngle + (toAngle - fromAngle) * t) * kDegrees;
        const float x = hubX + (endX - hubX) * t * t, wide = inner + (outer - inner) * t,
                    deep = 0.045f - 0.012f * t;
        const Vector3 out(0, std::cos(angle), std::sin(angle)), side(0, -std::sin(angle), std::cos(angle));
        const Vector3 middle = out * radius + Vector3(x, 0, 0), back(-deep, 0, 0), bevel(-0.007f, 0, 0);
        const float flat = wide * 0.7f;
        // The ring starts and ends at the back, so the open side of the bar faces away from the
        // outside.
        rings.push_back({middle - side * wide + back, middle - side * wide + bevel, middle - side * flat,
                         middle + side * flat, middle + side * wide + bevel, middle + side * wide + back});
      }
      AddBar(mesh, rings, metal);
    };
    const float angle = 360.0f * static_cast<float>(i) / static_cast<float>(spokes);
    const float gap = 360.0f / static_cast<float>(spokes);
    if (shape.Rim == CarRim::Split) {
      addSpoke(angle - gap * 0.08f, angle - gap * 0.2f, shape.SpokeWidth * 0.5f, shape.SpokeWidth * 0.4f);
      addSpoke(angle + gap * 0.08f, angle + gap * 0.2f, shape.SpokeWidth * 0.5f, shape.SpokeWidth * 0.4f);
    } else if (shape.Rim == CarRim::Twisted) {
      addSpoke(angle, angle + gap * 0.45f, shape.SpokeWidth * 0.7f, shape.SpokeWidth * 0.5f);
    } else if (shape.Rim == CarRim::Crossed) {
      // Two arms swing half a gap to either side, so neighbours meet at the rim: with 10 spokes,
      // one from 0 degrees and one from 36 both end at 18.
      addSpoke(angle, angle + gap * 0.5f, shape.SpokeWidth * 0.35f, shape.SpokeWidth * 0.3f);
      addSpoke(angle, angle - gap * 0.5f, shape.SpokeWidth * 0.35f, shape.SpokeWidth * 0.3f);
    } else {
      addSpoke(angle, angle, shape.SpokeWidth * 0.62f, shape.SpokeWidth);
    }
  }
  // Hub, cap and nuts.
  AddLathe(mesh,
           {{hub, hubX - 0.03f},
            {hub, hubX + 0.002f},
            {hub * 0.92f, hubX + 0.008f},
            {0.034f, hubX + 0.008f},
            {0.032f, hubX + 0.014f},
            {0.001f, hubX + 0.016f}},
           segments / 2, metal);
  for (int i = 0; i < 5; ++i) {
    // There are five nuts whatever the number of spokes; the 36 degrees put them midway between
    // the spokes of a rim with five.
    const float angle = (72.0f * static_cast<float>(i) + 36) * kDegrees;
    MeshData nut;
    AddLathe(nut, {{0.009f, 0.0f}, {0.008f, 0.012f}, {0.0005f, 0.013f}}, 6, dark);
    // The cover lies at hubX + 0.008, so the nut is sunk 4 mm into it and its open bottom does not
    // show.
    mesh.Add(nut, MatrixOf({hubX + 0.004f, std::cos(angle) * 0.053f, std::sin(angle) * 0.053f},
                           Quaternion(1, 0, 0, 0), Vector3(1)));
  }
  return mesh;
}
