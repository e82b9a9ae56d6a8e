// How cars are made of their numbers: smooth surfaces, what is cut out of them, and the whole car.
#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "content/car_model.h"
#include "content/shell.h"
#include "content/smooth_surface.h"

namespace {

SmoothSurface MakeCube(float sharpness) {
  SmoothSurface cube;
  const auto corner = [](int i) { return Vector3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1); };
  int patch = 0;
  for (const std::array<int, 4>& face :
       {std::array{1, 3, 7, 5}, std::array{0, 4, 6, 2}, std::array{2, 6, 7, 3}, std::array{0, 1, 5, 4},
        std::array{4, 5, 7, 6}, std::array{0, 2, 3, 1}}) {
    cube.AddCell(patch++, 0, 0, {corner(face[0]), corner(face[1]), corner(face[2]), corner(face[3])}, false);
    for (size_t i = 0; i < 4; ++i) cube.Sharpen(corner(face[i]), corner(face[(i + 1) % 4]), sharpness);
  }
  cube.Divide(3);
  cube.MakeNormals();
  return cube;
}

TEST(SmoothSurface, SharpEdgesStayWhereOthersRoundOff) {
  const SmoothSurface soft = MakeCube(0), sharp = MakeCube(3);
  EXPECT_EQ(soft.Points.size(), 386u);  // shared all around: 6 * 64 faces, and 2 by Euler
  for (size_t i = 0; i < soft.Points.size(); ++i) {
    EXPECT_LT(glm::length(soft.Points[i]), 1.0f);
    EXPECT_GT(glm::dot(soft.Normals[i], glm::normalize(soft.Points[i])), 0.9f) << "normals point outwards";
    const Vector3 size = glm::abs(sharp.Points[i]);
    EXPECT_NEAR(std::max({size.x, size.y, size.z}), 1, 1e-5f) << "the sharp cube stays a cube";
  }
  // The patch of the top knows its places: columns run along z, rows along x.
  const SmoothSurface::Patch top = sharp.GetPatch(2);
  ASSERT_EQ(top.Columns, 8);
  EXPECT_EQ(sharp.Points[top.At(8, 0)], Vector3(-1, 1, 1));
  EXPECT_NEAR(sharp.Points[top.At(4, 4)].x, 0, 1e-5f);
}

// A flat sheet from -1 to 1 in x and y, seen from -z.
Shell MakeSheet(Shell::Piece& all, int cells) {
  Shell sheet;
  const auto count = static_cast<uint32_t>(cells + 1);
  for (uint32_t j = 0; j < count; ++j)
    for (uint32_t i = 0; i < count; ++i) {
      const Vector2 uv = Vector2(i, j) / static_cast<float>(cells);
      sheet.Corners.push_back({Vector3(uv * 2.0f - 1.0f, 0), {0, 0, -1}, uv});
      if (i == 0 || j == 0) continue;
      const uint32_t d = j * count + i, c = d - 1, b = d - count, a = b - 1;
      all.insert(all.end(), {a, c, d, a, d, b});
    }
  return sheet;
}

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

TEST(Shell, PiecesFitTogetherWithoutGaps) {
  Shell::Piece rest;
  Shell sheet = MakeSheet(rest, 10);
  const Shell::Field circle = [](const Shell::Corner& at) {
    return std::hypot(at.Position.x - 0.1f, at.Position.y) - 0.33f;
  };
  sheet.Refine(rest, 0.05f, circle);
  Shell::Edges rim;
  const Shell::Piece disc = sheet.Cut(rest, circle, &rim);
  EXPECT_NEAR(AreaOf(sheet, disc), kPi * 0.33f * 0.33f, 0.003f);
  EXPECT_NEAR(AreaOf(sheet, rest) + AreaOf(sheet, disc), 4, 1e-3f);

  // Each side inside of the sheet belongs to two triangles, which run along it in opposite ways.
  std::map<std::pair<uint32_t, uint32_t>, int> sides;
  for (const Shell::Piece* piece : {&std::as_const(rest), &disc})
    for (size_t i = 0; i < piece->size(); ++i) {
      const uint32_t from = (*piece)[i], to = (*piece)[i % 3 == 2 ? i - 2 : i + 1];
      const Vector3 middle = (sheet.Corners[from].Position + sheet.Corners[to].Position) * 0.5f;
      if (std::max(std::abs(middle.x), std::abs(middle.y)) < 0.999f)
        sides[std::minmax(from, to)] += from < to ? 1 : -1;
    }
  for (const auto& [side, balance] : sides) EXPECT_EQ(balance, 0);

  // The rim goes around the disc once, with the disc to its right.
  float around = 0;
  for (const auto& [a, b] : rim) {
    const Vector3 from = sheet.Corners[a].Position - Vector3(0.1f, 0, 0),
                  to = sheet.Corners[b].Position - Vector3(0.1f, 0, 0);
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
  truck.RoofEnd = 1.98f, truck.GlassEnd = 2.1f, truck.Tail = CarTail::Bed, truck.WheelRadius = 0.4f;
  truck.Doors = 4, truck.DoorLength = 0.8f;
  CarShape open;
  open.Open = true, open.Chrome = 0.1f, open.WingHeight = 0.2f, open.Scoop = {0.6f, 0.55f, 0.3f, 0.15f};
  return {{"as the numbers start", {}}, {"a truck", truck}, {"open, with chrome and a wing", open}};
}

TEST(Car, IsWholeWhateverItsNumbers) {
  for (const auto& [name, shape] : Shapes()) {
    SCOPED_TRACE(name);
    const CarModel car = MakeCar(shape, 3, 256);
    size_t triangles = 0;
    for (const MeshData* mesh : {&car.Body, &car.Glass, &car.Details, &car.Lamps, &car.Interior,
                                 &car.FrontWheel, &car.RearWheel, &car.FrontRim, &car.RearRim}) {
      const bool isWheel = mesh >= &car.FrontWheel;
      triangles += mesh->TriangleCount() * (isWheel ? 2 : 1);
      ASSERT_EQ(mesh->Normals.size(), mesh->Positions.size());
      for (size_t i = 0; i < mesh->Positions.size(); ++i) {
        ASSERT_LT(glm::length(mesh->Positions[i]), 4.0f);  // false for what is no number, too
        ASSERT_NEAR(glm::length(mesh->Normals[i]), 1, 1e-3f);
      }
      for (const Vector2& uv : mesh->Uv) ASSERT_TRUE(uv.x >= 0 && uv.x <= 1 && uv.y >= 0 && uv.y <= 1);
    }
    EXPECT_LT(triangles, 60000u);

    const Vector3 size = car.Body.GetBounds().Size();
    EXPECT_NEAR(size.z, shape.Length, 0.15f);
    EXPECT_NEAR(car.Body.GetBounds().Max.y, shape.Height, 0.06f);
    EXPECT_NEAR(car.Body.GetBounds().Centre().x, 0, 1e-4f);
    // Wheels stand under the arches, on the road.
    for (const auto& [axle, wheel] :
         {std::pair(car.FrontAxle, &car.FrontWheel), std::pair(car.RearAxle, &car.RearWheel)}) {
      EXPECT_NEAR(axle.y + wheel->GetBounds().Min.y, 0, 1e-3f);
      EXPECT_LT(axle.x + wheel->GetBounds().Max.x, size.x / 2);
      EXPECT_GT(axle.x + wheel->GetBounds().Max.x, shape.Width / 2 - 0.15f);
    }
  }
}

TEST(Car, PaintOfTheTwoSidesStandsApart) {
  const CarModel car = MakeCar({}, 2);
  // No place of the picture serves both halves, but for the corner that holds plain paint.
  constexpr int size = 128;
  std::vector<int> owner(size * size, 0);
  int shared = 0, used = 0;
  for (const auto& part : car.Body.Parts)
    for (size_t i = 0; i < part.size(); i += 3) {
      const Vector3 place =
          (car.Body.Positions[part[i]] + car.Body.Positions[part[i + 1]] + car.Body.Positions[part[i + 2]]) /
          3.0f;
      const Vector2 uv = (car.Body.Uv[part[i]] + car.Body.Uv[part[i + 1]] + car.Body.Uv[part[i + 2]]) / 3.0f;
      if (uv.x > 0.99f || std::abs(place.x) < 0.1f) continue;
      int& at = owner[static_cast<size_t>(uv.y * size) * size + static_cast<size_t>(uv.x * size)];
      const int side = place.x > 0 ? 1 : 2;
      shared += at && at != side;
      used += !at;
      at = side;
    }
  EXPECT_GT(used, 500);
  EXPECT_EQ(shared, 0);
}

}  // namespace
