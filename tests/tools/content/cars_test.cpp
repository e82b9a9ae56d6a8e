// How cars are made of their numbers: what is cut out of a skin, and the whole car.
#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "content/cars/car_edges.h"
#include "content/cars/car_model.h"
#include "content/cars/shell.h"
#include "content/cars/simplifier.h"
#include "content/mesh_making.h"

namespace {

// A flat sheet from -1 to 1 in x and y, seen from -z.
Shell MakeSheet(Shell::Piece& all, int cells) {
  // Triangles are appended to all and refer to the corners of the returned shell, so the two
  // belong together. Corners lie row by row: column i of row j is corner j * count + i.
  Shell sheet;
  const auto count = static_cast<uint32_t>(cells + 1);
  for (uint32_t j = 0; j < count; ++j)
    for (uint32_t i = 0; i < count; ++i) {
      const Vector2 uv = Vector2(i, j) / static_cast<float>(cells);
      sheet.Corners.push_back({Vector3(uv * 2.0f - 1.0f, 0), {0, 0, -1}, uv});
      // The first row and column only give corners. A cell is made at its last corner, when the
      // other three have numbers already, and without this line d - 1 or d - count would reach
      // into another row or wrap around below zero.
      if (i == 0 || j == 0) continue;
      // With 10 cells a row has 11 corners, so the first cell has d = 12, c = 11, b = 1 and a = 0,
      // which gives the triangles 0, 11, 12 and 0, 12, 1. This order makes the cross product of
      // their sides point to -z, like the normals above.
      const uint32_t d = j * count + i, c = d - 1, b = d - count, a = b - 1;
      all.insert(all.end(), {a, c, d, a, d, b});
    }
  return sheet;
}

// Adds half the length of each triangle's cross product. A length has no sign, so triangles that
// overlap or are turned over add to the area and don't cancel out.
float AreaOf(const Shell& shell, const Shell::Piece& piece) {
  float area = 0;
  for (size_t i = 0; i < piece.size(); i += 3) {
    const Vector3 a = shell.Corners[piece[i]].Position;
    area += glm::length(glm::cross(shell.Corners[piece[i + 1]].Position - a,
                                   shell.Corners[piece[i + 2]].Position - a)) /
            2;
  }
  return area;
}

// Corners are made in the order of the positions, so the mesh's indices fit the shell unchanged.
// Only the first part is measured, and there must be one.
float AreaOf(const MeshData& mesh) {
  Shell shell;
  for (const Vector3& place : mesh.Positions) shell.Corners.emplace_back().Position = place;
  return AreaOf(shell, mesh.Parts[0]);
}

TEST(Simplifier, KeepsHolesBumpsAndSeams) {
  Shell::Piece rest;
  Shell sheet = MakeSheet(rest, 60);
  // Corner 5 of row 5 lies at about -0.83, -0.83, which is 1.18 from the middle and so well
  // outside the disc of 0.51. The place is copied after the move, because it is looked for below
  // with an exact comparison.
  const Vector3 bump = sheet.Corners[5 * 61 + 5].Position += Vector3(0, 0, -0.01f);
  // Cut returns the triangles where the field is negative, here the disc, and leaves the others in
  // rest, which now has a round hole. It also adds to the sheet's corners, so both pieces have to
  // be drawn from this same shell.
  const Shell::Piece disc =
      sheet.Cut(rest, [](const Shell::Corner& at) { return glm::length(Vector2(at.Position)) - 0.51f; });
  MeshData mesh = sheet.Draw(rest);
  const MeshData simple = Simplified(mesh, {0.001f, 0.1f});
  EXPECT_LT(simple.TriangleCount(), mesh.TriangleCount() / 10);
  EXPECT_NEAR(AreaOf(simple), AreaOf(mesh), 0.004f);
  EXPECT_EQ(std::ranges::count(simple.Positions, bump), 1);

  // Counts what is left of the cut. The tolerance of 2e-5 takes in the corners that Cut put on the
  // circle, but hardly one of the grid's, which are 1/30 apart.
  const auto onCircle = [](const MeshData& of) {
    return std::ranges::count_if(of.Positions,
                                 [](Vector3 at) { return std::abs(glm::length(at) - 0.51f) < 2e-5f; });
  };
  // With the disc back in its hole, the circle is a seam between two pieces and no longer an open
  // end. By default more than half of its corners may go, while the third setting keeps all of
  // them.
  mesh.Add(sheet.Draw(disc));
  EXPECT_LT(onCircle(Simplified(mesh, {0.001f, 0.1f})), onCircle(mesh) / 2);
  EXPECT_EQ(onCircle(Simplified(mesh, {0.001f, 0.1f, true})), onCircle(mesh));
}

// A plate that is bent at a right angle, where its two sides have corners of their own, and a ball.
TEST(Edges, AreWhereAPieceEndsOrBendsSharply) {
  // Makes a strip of three sections with three places each. Only the place in the middle of both
  // directions lies off the border, so it is the one whose nearness says something about distance.
  const auto side = [](Vector3 from, Vector3 to) {
    std::vector<std::vector<Vector3>> sections;
    for (const float z : {-5.0f, 0.0f, 5.0f})
      sections.push_back(
          {from + Vector3(0, 0, z), (from + to) / 2.0f + Vector3(0, 0, z), to + Vector3(0, 0, z)});
    return MakeLoft(sections, false);
  };
  MeshData mesh = side({1, 0, 0}, {3, 0, 0});
  mesh.Add(side({3, 0, 0}, {3, 4, 0}));
  mesh.Add(Placed(MakeBlock(0, 3), {20, 0, 0}));
  const std::vector<float> nearness = NearnessToEdges(mesh);
  for (size_t i = 0; i < nearness.size(); ++i) {
    const Vector3 at = mesh.Positions[i];
    // The middle of the floor, at x = 2, is 1 from its nearest edges and has a nearness of 0.5.
    // The middle of the wall, at y = 2, is 2 away and has 0. Both are halves of whole numbers,
    // which floats hold exactly, so == finds them. The ball has no edge to be near to, and there
    // the expected value follows height: 1 at its bottom, 0 at its top.
    const float inside = at.z != 0 ? 0 : at.x == 2 ? 0.5f : at.y == 2 ? 1 : 0;
    EXPECT_NEAR(nearness[i], at.x > 10 ? (1 - at.y) / 2 : 1 - inside, 0.01f) << at.x << ", " << at.y;
  }
}

TEST(Shell, PiecesFitTogetherWithoutGaps) {
  Shell::Piece rest;
  Shell sheet = MakeSheet(rest, 10);
  const Shell::Field circle = [](const Shell::Corner& at) {
    return std::hypot(at.Position.x - 0.1f, at.Position.y) - 0.33f;
  };
  // Has to come before the cut. Across one cell of 0.2 a straight side strays from the circle by
  // about 0.2 * 0.2 / (8 * 0.33) = 0.015, too much for the area that is expected below.
  sheet.Refine(rest, circle, 0.05f, 0.0012f);
  Shell::Edges rim;
  const Shell::Piece disc = sheet.Cut(rest, circle, &rim);
  EXPECT_NEAR(AreaOf(sheet, disc), kPi * 0.33f * 0.33f, 0.003f);
  EXPECT_NEAR(AreaOf(sheet, rest) + AreaOf(sheet, disc), 4, 1e-3f);

  // Each side inside of the sheet belongs to two triangles, which run along it in opposite ways.
  std::map<std::pair<uint32_t, uint32_t>, int> sides;
  // Both pieces index the same corners, so a side between rest and disc has one key for both.
  // as_const gives the two pointers one type, which a list in braces needs.
  for (const Shell::Piece* piece : {&std::as_const(rest), &disc})
    for (size_t i = 0; i < piece->size(); ++i) {
      // The corner after the third is the triangle's first again: from i = 5 the side leads to 3.
      const uint32_t from = (*piece)[i], to = (*piece)[i % 3 == 2 ? i - 2 : i + 1];
      const Vector3 middle = (sheet.Corners[from].Position + sheet.Corners[to].Position) * 0.5f;
      // Sides on the sheet's border have one triangle and could not balance. The middle decides,
      // not the ends: the side from (-1, 0.8) to (-0.8, 1) has both ends on the border, yet two
      // triangles, and its middle at (-0.9, 0.9) keeps it in.
      if (std::max(std::abs(middle.x), std::abs(middle.y)) < 0.999f)
        sides[std::minmax(from, to)] += from < to ? 1 : -1;
    }
  for (const auto& [side, balance] : sides) EXPECT_EQ(balance, 0);

  // The rim goes around the disc once, with the disc to its right.
  float around = 0;
  for (const auto& [a, b] : rim) {
    const Vector3 from = sheet.Corners[a].Position - Vector3(0.1f, 0, 0),
                  to = sheet.Corners[b].Position - Vector3(0.1f, 0, 0);
    // The angle between the two ends as seen from the circle's middle, positive when clockwise
    // with x to the right and y up. From (0, 0.33) to (0.33, 0) it is a quarter turn. A missing
    // stretch, a second round or the other direction would all change the sum.
    around += std::atan2(from.y * to.x - from.x * to.y, glm::dot(from, to));
  }
  EXPECT_NEAR(around, 2 * kPi, 1e-3f);
}

struct ShapeCase {
  const char* Name;
  CarShape Shape;
};

std::vector<ShapeCase> Shapes() {
  CarShape truck{.Length = 5.1f, .Width = 1.95f, .Height = 1.68f, .Wheelbase = 3.15f, .RideHeight = 0.26f};
  truck.NoseHeight = truck.FenderHeight = truck.BeltHeight = truck.HaunchHeight = truck.TailHeight = 1.1f;
  truck.HoodHeight = truck.DeckHeight = 1.15f;
  truck.RoofEnd = 1.98f, truck.GlassEnd = 2.3f, truck.Tail = CarTail::Bed, truck.WheelRadius = 0.4f;
  truck.Doors = 4, truck.DoorLength = 0.8f;
  // With soft shoulders, its cockpit reaches the end of the body's top.
  CarShape open{.Roof = CarRoof::Open,
                .Crease = 0,
                .Chrome = 0.1f,
                .Lip = 0.03f,
                .Scooped = 0.05f,
                .Wing = CarWing::Racing};
  for (const CarFilling look : {CarFilling::Crate, CarFilling::Eyes, CarFilling::Blocks, CarFilling::Round}) {
    // The place follows from how many openings there are: 0, 0.25, 0.5 and 0.75 for the first
    // four. Each is 0.2 wide, which leaves 0.05 between neighbours and ends at 0.95.
    const float x = 0.25f * static_cast<float>(open.FrontOpenings.size());
    open.FrontOpenings.push_back({.Look = look, .At = {{x, 0.5f}, {x + 0.2f, 0.8f}}});
  }
  return {{"as the numbers start", {}}, {"a truck", truck}, {"open, with all that can be mounted", open}};
}

// Whether something faces who looks that way.
bool IsSeen(const MeshData& mesh, Vector3 from, Vector3 way) {
  const std::vector<uint32_t>& all = mesh.Parts[0];
  for (size_t i = 0; i < all.size(); i += 3) {
    const Vector3 a = mesh.Positions[all[i]], b = mesh.Positions[all[i + 1]], c = mesh.Positions[all[i + 2]];
    const Vector3 facing = glm::cross(b - a, c - a);
    // Skips triangles that are turned away or seen edge-on, then those whose plane lies behind the
    // viewer. The first condition also keeps the division below from being one by zero. What
    // stands in front of a triangle isn't considered, and way needn't have a length of 1.
    if (glm::dot(facing, way) >= 0 || glm::dot(facing, a - from) >= 0) continue;
    const Vector3 at = from + way * (glm::dot(facing, a - from) / glm::dot(facing, way));
    // A point on the side itself counts as within, so a look that meets the line between two
    // triangles isn't lost between them.
    const auto isWithin = [&](Vector3 p, Vector3 q) {
      return glm::dot(glm::cross(q - p, at - p), facing) >= 0;
    };
    if (isWithin(a, b) && isWithin(b, c) && isWithin(c, a)) return true;
  }
  return false;
}

TEST(Car, IsWholeWhateverItsNumbers) {
  for (const auto& [name, shape] : Shapes())
    for (const CarDetail detail : {CarDetail::Fine, CarDetail::Coarse, CarDetail::Outline}) {
      SCOPED_TRACE(name);
      const CarModel car = MakeCar(CarSkin(shape), detail);
      for (const MeshData* mesh :
           {&car.Body, &car.Glass, &car.Details, &car.Lamps, &car.Front.Tyre, &car.Rear.Rim}) {
        ASSERT_EQ(mesh->Normals.size(), mesh->Positions.size());
        for (size_t i = 0; i < mesh->Positions.size(); ++i) {
          ASSERT_LT(glm::length(mesh->Positions[i]), 4.0f);  // false for what is no number, too
          ASSERT_NEAR(glm::length(mesh->Normals[i]), 1, 1e-3f);
        }
        for (const Vector2& uv : mesh->Uv) ASSERT_TRUE(uv.x >= 0 && uv.x <= 1 && uv.y >= 0 && uv.y <= 1);
      }

      const Bounds bounds = car.Body.GetBounds();
      EXPECT_NEAR(bounds.Size().z, shape.Length, 0.15f);
      // Without a roof nothing needs to reach the full height, so an open car is left out.
      if (shape.Roof != CarRoof::Open) EXPECT_NEAR(bounds.Max.y, shape.Height, 0.02f);
      EXPECT_NEAR(bounds.Centre().x, 0, 1e-4f);
      // Wheels stand on the road, flush with their arches.
      for (const CarModel::Wheel* wheel : {&car.Front, &car.Rear}) {
        // The tyre's mesh is made around its own middle, and Place says where that is in the car.
        // Heights above the road therefore lose Place.y before they are used in the mesh: 0.005
        // above the road is -0.395 for a wheel placed 0.4 high.
        EXPECT_NEAR(wheel->Place.y + wheel->Tyre.GetBounds().Min.y, 0, 1e-3f);
        EXPECT_NEAR(wheel->Place.x + wheel->Tyre.GetBounds().Max.x, shape.Width / 2, 0.06f);
        // Nobody looks into a tyre from under the car, also where its tread ends.
        for (const float below : {0.005f, 0.015f, 0.04f, 0.2f})
          EXPECT_TRUE(IsSeen(wheel->Tyre, {-1, below - wheel->Place.y, 0.003f}, {1, 0, 0})) << below;
      }
    }
}

TEST(Car, FromInsideOneSeesOutThroughItsWindowsOnly) {
  for (const auto& [name, shape] : Shapes())
    for (const CarDetail detail : {CarDetail::Fine, CarDetail::Coarse}) {
      const bool isOpen = shape.Roof == CarRoof::Open;
      const CarModel car = MakeCar(CarSkin(shape), detail);
      // Just below the belt line, a little beside the middle and 0.3 behind the top of the
      // windscreen.
      const Vector3 head(0.1f, shape.BeltHeight - 0.08f, shape.Axle() - shape.ScreenTop - 0.3f);
      for (int i = 0; i < 360; i += 5) {
        // Under a roof the look goes up steeply, 4 for each 1 ahead or about 76 degrees, so it has
        // to meet the lining. In an open car it drops by 0.05 for each 1, towards the cockpit's
        // sides below the belt line.
        const float turn = static_cast<float>(i) * kDegrees, rise = isOpen ? -0.05f : 4;
        EXPECT_TRUE(IsSeen(car.Interior, head, {std::sin(turn), rise, std::cos(turn)}))
            << name << ", " << static_cast<int>(detail) << ", " << i;
      }
    }
}

// Between the corners of large triangles, parts of a narrow lamp would be lost.
TEST(Car, ItsNarrowLampsAreAsWholeWithFewTriangles) {
  CarShape shape;
  for (const float y : {0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f})
    shape.RearOpenings.push_back(
        {.Look = CarFilling::Blade, .At = {{0.3f, y}, {0.7f, y + 0.05f}}, .Corner = 0.005f});
  // Measures area and not triangles, because their number is what differs between the details. The
  // colour of a triangle's first corner decides whether it is lit.
  const auto shining = [&](CarDetail detail) {
    const MeshData lamps = MakeCar(CarSkin(shape), detail).Lamps;
    MeshData lit{.Positions = lamps.Positions, .Parts = {{}}};
    for (size_t i = 0; i < lamps.Parts[0].size(); i += 3) {
      const uint32_t* at = &lamps.Parts[0][i];
      if (lamps.Colours[*at].R > 0.9f) lit.AddTriangle(at[0], at[1], at[2]);
    }
    return AreaOf(lit);
  };
  const float fine = shining(CarDetail::Fine);
  EXPECT_NEAR(shining(CarDetail::Coarse), fine, fine * 0.05f);
}

// Glossy panels and splitters.
MeshData GlossOf(const CarModel& car) {
  const MeshData& details = car.Details;
  MeshData gloss{.Positions = details.Positions, .Normals = details.Normals, .Parts = {{}}};
  for (size_t i = 0; i < details.Parts[0].size(); i += 3) {
    const uint32_t* at = &details.Parts[0][i];
    // 1.5 / 8 is 0.1875, which a float holds exactly, so == is enough. All positions are kept, so
    // whoever uses the result has to go through the indices of its part to see gloss alone.
    if (details.Uv[*at].x == 1.5f / 8) gloss.AddTriangle(at[0], at[1], at[2]);
  }
  return gloss;
}

// Gloss that faces another way than its triangle shines like a lamp when seen from there.
TEST(Car, ItsBlackPanelFacesAsideWhereItGoesAroundTheCorner) {
  for (auto end : {&CarShape::FrontOpenings, &CarShape::RearOpenings}) {
    CarShape shape;
    shape.Chrome = 0.1f;
    // The opening runs to 1.04, past the 1 where the front ends, which is what takes the panel
    // around the corner.
    shape.*end = {{.Look = CarFilling::Black, .At = {{0, 0.6f}, {1.04f, 0.9f}}}};
    const MeshData gloss = GlossOf(MakeCar(CarSkin(shape), CarDetail::Coarse));
    float aside = 0;
    for (size_t i = 0; i < gloss.Parts[0].size(); i += 3) {
      const uint32_t* at = &gloss.Parts[0][i];
      const Vector3 a = gloss.Positions[at[0]];
      const Vector3 facing =
          glm::normalize(glm::cross(gloss.Positions[at[1]] - a, gloss.Positions[at[2]] - a));
      aside = std::max(aside, facing.x);
      // Above 0.5 the normal is within 60 degrees of the triangle's own direction. A triangle
      // without area fails here as well, since its direction is no number.
      EXPECT_GT(glm::dot(facing, gloss.Normals[at[0]]), 0.5f);
    }
    EXPECT_GT(aside, 0.5f);
  }
}

// They look straight ahead while the nose slopes away, so a panel close behind the paint cuts into them.
TEST(Car, ItsRoundLampsStandBeforeTheirPanel) {
  CarShape shape;
  shape.FrontOpenings = {{.Look = CarFilling::Black, .At = {{0.6f, 0.5f}, {1, 0.9f}}},
                         {.Look = CarFilling::Round, .At = {{0.75f, 0.7f}}, .Size = 0.06f}};
  for (const CarDetail detail : {CarDetail::Fine, CarDetail::Coarse}) {
    const CarModel car = MakeCar(CarSkin(shape), detail);
    const MeshData gloss = GlossOf(car);
    // The front is at +z, so this looks back from each corner of a lamp. It finds the panel only
    // if the corner lies before it, as IsSeen leaves out planes behind the viewer. The lamp lies
    // well within the panel's outline, so no look passes beside it.
    for (const Vector3& at : car.Lamps.Positions) EXPECT_TRUE(IsSeen(gloss, at, {0, 0, -1}));
  }
}

// Large triangles that mirror the horizon draw it as wedges. What faces down on a bonnet shines, as above.
TEST(Car, ItsGrillesMirrorTheRoadOrTheSkyWithFewTriangles) {
  CarShape shape;
  shape.FrontOpenings = {{.Look = CarFilling::Bars, .At = {{0, 0.6f}, {0.6f, 0.9f}}}};
  shape.FlankOpenings = {{.Look = CarFilling::Mesh, .At = {{0.2f, 0.5f}, {0.3f, 0.7f}}}};
  shape.BonnetOpenings = {{.Look = CarFilling::Mesh, .At = {{0.2f, 0.4f}, {0.4f, 0.6f}}}};
  const MeshData details = MakeCar(CarSkin(shape), CarDetail::Coarse).Details;
  int down = 0, up = 0;
  for (size_t i = 0; i < details.Uv.size(); ++i) {
    if (details.Uv[i].y < 0.25f) continue;  // no grille
    const float height = details.Normals[i].y;
    EXPECT_GT(std::abs(height), 0.2f);
    ++(height < 0 ? down : up);
    // Ties the direction to the place: only the grille on the bonnet, above the nose, may face up,
    // and those of front and flank have to face down.
    EXPECT_EQ(height > 0, details.Positions[i].y > shape.NoseHeight + 0.05f);
  }
  // Without this the test would pass if no grille had been found at all.
  EXPECT_TRUE(down > 0 && up > 0);
}

// Under a tail without one they would come out of the paint.
TEST(Car, ItsFinsStandInADiffuser) {
  const auto hasFins = [](const CarShape& shape) {
    const MeshData gloss = GlossOf(MakeCar(CarSkin(shape), CarDetail::Fine));
    // Goes by the indices, because the positions still hold all details and not just the gloss.
    return std::ranges::any_of(gloss.Parts[0], [&](uint32_t i) {
      const Vector3 at = gloss.Positions[i];
      return at.z < -shape.Axle() && at.y < shape.WheelRadius;
    });
  };
  CarShape shape;
  EXPECT_FALSE(hasFins(shape));
  shape.RearOpenings = {{.Look = CarFilling::Mesh, .At = {{0, -0.2f}, {0.8f, 0.3f}}}};
  EXPECT_TRUE(hasFins(shape));
}

TEST(Car, PaintOfTheTwoSidesStandsApart) {
  const CarShape shape;
  const CarModel car = MakeCar(CarSkin(shape), CarDetail::Coarse);
  // No place of the picture serves both halves.
  constexpr int size = 128;
  std::vector<int> owner(size * size, 0);
  int shared = 0, used = 0;
  for (const auto& part : car.Body.Parts)
    for (size_t i = 0; i < part.size(); i += 3) {
      const Vector3 place =
          (car.Body.Positions[part[i]] + car.Body.Positions[part[i + 1]] + car.Body.Positions[part[i + 2]]) /
          3.0f;
      const Vector2 uv = (car.Body.Uv[part[i]] + car.Body.Uv[part[i + 1]] + car.Body.Uv[part[i + 2]]) / 3.0f;
      if (std::abs(place.x) < 0.1f) continue;
      // Rows of 128 places: a uv of (0.5, 0.25) is row 32, column 64, and so place 32 * 128 + 64 =
      // 4160. Each triangle marks only the place of its centre.
      int& at = owner[static_cast<size_t>(uv.y * size) * size + static_cast<size_t>(uv.x * size)];
      const int side = place.x > 0 ? 1 : 2;
      shared += at && at != side;
      used += !at;
      at = side;
    }
  // Keeps the check below from passing on a body that marks next to nothing.
  EXPECT_GT(used, 500);
  EXPECT_EQ(shared, 0);
}

}  // namespace
