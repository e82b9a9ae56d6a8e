#include "content/cars/car_model.h"

#include "content/cars/car_edges.h"
#include "content/cars/car_work.h"
#include "content/cars/simplifier.h"

namespace {

using Corner = Shell::Corner;
constexpr float kLip = 0.03f, kLipOut = 0.009f;  // of the arches

// An arch has a lip that stands upright and folds inwards; behind it is the dark of the wheel housing.
void CutArch(CarWork& work, float z, float tyre) {
  const CarShape& shape = work.Shape;
  const float inner = shape.Width / 2 - tyre - 0.1f, reach = shape.ArchRadius() + kLip;
  Shell::Edges rim;
  const auto arch = [&](const Corner& at) {
    const float below = std::min(0.0f, at.Position.y - shape.WheelRadius);
    const float from = std::hypot(at.Position.z - z, at.Position.y - shape.WheelRadius - below * 0.45f);
    return at.Patch == CarSkin::kWall ? from - reach : 1;
  };
  work.Surface.Cut(work.Body, arch, &rim);
  const float low = shape.RideHeight, high = shape.WheelRadius + shape.ArchRadius();
  work.Add(MakeQuad({inner, low, z - reach}, {inner, high, z - reach * 0.8f}, {inner, high, z + reach * 0.8f},
                    {inner, low, z + reach}, {1, 0, 0}),
           Swatch::Shade);
  if (work.Detail == CarDetail::Outline) return;
  const auto sideways = [](const Corner&) { return Vector3(1, 0, 0); };
  const MeshData lip =
      work.Surface.Mould(rim,
                         work.IsFine() ? std::vector<Vector2>{{0, 0},
                                                              {0.006f, 0.006f},
                                                              {0.012f, kLipOut},
                                                              {kLip - 0.005f, kLipOut + 0.001f},
                                                              {kLip, 0.006f}}
                                       : std::vector<Vector2>{{0, 0}, {0.012f, kLipOut}, {kLip, 0.006f}},
                         sideways);
  if (shape.BlackArches) {
    work.Add(lip, Swatch::Dark);
  } else {
    work.AddPaint(lip);
  }
  work.Add(work.Surface.Mould(rim, {{kLip, 0.006f}, {kLip, inner - shape.Width / 2 - 0.1f}}, sideways),
           Swatch::Shade);
}

CarModel::Wheel FitWheel(const CarWork& work, float z, float tyre) {
  const CarShape& shape = work.Shape;
  CarModel::Wheel wheel = MakeWheel(work, tyre);
  const float arch =
      work.Skin.OnFlank(z + shape.ArchRadius() * 0.6f, shape.WheelRadius + shape.ArchRadius() * 0.8f)
          .Position.x;
  wheel.Place = {arch + kLipOut - tyre / 2, shape.WheelRadius, z};
  return wheel;
}

// The open bed of a pick-up, sunk into the deck.
void CutBed(CarWork& work) {
  const CarShape& shape = work.Shape;
  const auto bed = [&](const Corner& at) {
    const Vector3& p = at.Position;
    const float along = std::max(p.z - shape.DeckZ() + 0.06f, shape.TailZ() + 0.2f - p.z);
    return at.Patch == CarSkin::kTop ? RoundMax(p.x - shape.Width * 0.36f, along, 0.05f) : 1;
  };
  Shell::Edges rim;
  const Shell::Piece floor = work.Cut(work.Body, bed, &rim);
  const auto up = [](const Corner&) { return Vector3(0, 1, 0); };
  work.Add(work.Surface.Mould(rim, {{-0.01f, 0}, {0, 0.008f}, {0.012f, 0.004f}}, up), Swatch::Chrome);
  work.Add(work.Surface.Mould(rim, {{0.012f, 0.004f}, {0.014f, -0.22f}}, up), Swatch::Dark);
  const auto sunk = [&](float depth) {
    return work.Surface.Draw(floor, [=](const Corner&) { return Vector3(0, -depth, 0); });
  };
  // Metal would mirror the sky, so it is only the floor of pictures that draw no interiors. The other one lies above
  // the wheel housings.
  work.Add(sunk(0.2f), Swatch::Dark);
  work.AddInside(sunk(0.17f), {0.35f, 0.34f, 0.35f});
}

// The underside, so that nobody looks into the car from low down. Of its image in a floor he sees what lies between
// the wheels.
void AddFloor(CarWork& work) {
  if (work.Detail == CarDetail::Outline) {
    const CarShape& shape = work.Shape;
    const float x = shape.Width / 2 - 0.08f, y = shape.RideHeight, z = shape.Axle();
    return work.Add(MakeQuad({x, y, z}, {x, y, -z}, {0, y, -z}, {0, y, z}, {0, -1, 0}), Swatch::Shade);
  }
  const std::vector<Vector3> edge = work.Skin.Body.Wall.Row(0);
  const auto inner = [&](Vector3 at) {
    const bool isAtWheel = std::abs(std::abs(at.z) - work.Shape.Axle()) < work.Shape.ArchRadius() + 0.2f;
    return at * Vector3(isAtWheel ? 0.6f : 1, 1, 0.97f);
  };
  for (size_t i = 4; i < edge.size(); i += 4) {
    const Vector3 a = inner(edge[i - 4]), b = inner(edge[i]);
    work.Add(MakeQuad(a, b, {0, b.y, b.z}, {0, a.y, a.z}, {0, -1, 0}), Swatch::Shade);
  }
}

void AddLeftHalf(MeshData& mesh, bool isPaint) {
  MeshData left = mesh;
  if (isPaint)
    for (Vector2& uv : left.Uv) uv.y = 1 - uv.y;
  mesh.Add(left, MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), {-1, 1, 1}));
}

// Interiors are drawn without light: what comes in from above is put into their colours.
void ShadeInterior(MeshData& interior, const CarShape& shape) {
  for (size_t i = 0; i < interior.Colours.size(); ++i) {
    const Vector3& normal = interior.Normals[i];
    const float light =
        (0.62f + 0.38f * normal.y + 0.12f * normal.z) *
        Lerp(0.3f, 1.0f, Ease(shape.BeltHeight - 0.45f, shape.BeltHeight + 0.1f, interior.Positions[i].y));
    interior.Colours[i] = (interior.Colours[i] * light).WithAlpha(interior.Colours[i].A);
  }
  interior.Normals.clear();
  interior.Uv.clear();
}

// Paint and glass are mirrors, which show the smallest change in a normal.
void Simplify(CarModel& model, CarDetail detail) {
  const float scale = detail == CarDetail::Fine ? 1 : detail == CarDetail::Coarse ? 3 : 3.3f;
  model.Body = Simplified(model.Body, {0.0006f * scale, 0.008f * scale, true});
  model.Glass = Simplified(model.Glass, {0.001f * scale, 0.008f * scale});
  model.Details = Simplified(model.Details, {0.0008f * scale, 0.06f * scale});
  model.Lamps = Simplified(model.Lamps, {0.0006f * scale, 0.1f * scale});
  model.Interior = Simplified(model.Interior, {0.002f * scale, 0.2f * scale});
}

// A swatch is the same all the way up, so the height in it can tell how near an edge is. The shader reads it there.
void MarkEdges(MeshData& details) {
  const std::vector<float> nearness = NearnessToEdges(details);
  for (size_t i = 0; i < nearness.size(); ++i)
    if (details.Uv[i].y == kSwatchHeight / 2) details.Uv[i].y = kSwatchHeight * Lerp(0.3f, 0.7f, nearness[i]);
}

}  // namespace

CarModel MakeCar(CarSkin skin, CarDetail detail) {
  CarWork work{std::move(skin), detail};
  const CarShape& shape = work.Shape;
  CarModel& model = work.Model;
  const auto take = [&](Shell::Piece& piece, CarSkin::Patch patch) {
    std::ranges::copy(work.Skin.Triangles(patch, detail), std::back_inserter(piece));
  };
  for (const auto patch : {CarSkin::kWall, CarSkin::kTop}) take(work.Body, patch);
  for (const auto patch : {CarSkin::kCabin, CarSkin::kRoof}) take(work.Cabin, patch);

  CutArch(work, shape.Axle(), shape.FrontTyre);
  CutArch(work, -shape.Axle(), shape.RearTyre);
  CutFaces(work);
  CutCabin(work);
  if (shape.Tail == CarTail::Bed) CutBed(work);
  work.AddPaint(work.Surface.Draw(work.Body));
  if (detail != CarDetail::Coarse) AddFloor(work);
  AddMountedParts(work);
  FurnishCabin(work);
  Simplify(model, detail);
  MarkEdges(model.Details);
  for (MeshData* mesh : {&model.Body, &model.Glass, &model.Details, &model.Lamps, &model.Interior})
    AddLeftHalf(*mesh, mesh == &model.Body);
  AddDriver(work);
  ShadeInterior(model.Interior, shape);
  model.Front = FitWheel(work, shape.Axle(), shape.FrontTyre);
  model.Rear = FitWheel(work, -shape.Axle(), shape.RearTyre);
  return std::move(model);
}
