/*
 * Builds the fittings of a car from smoothed boxes and turned profiles, and appends them to the
 * caller's meshes. Place makes the matrix of a box, and AddBlock turns that into six faces and
 * rounds them. AddMountedParts asks the skin for nearby surface points to seat the mirror,
 * handles, scoop and pipes, and sends painted pieces to one mesh and swatch-coloured ones to the
 * other. AddInterior lays out the cabin in distances behind the front axle, then shades its whole
 * mesh in a last pass.
 */
#include "content/car_parts.h"

#include "content/car_model.h"
#include "content/car_wheel.h"

namespace {

// Sizes are halves because AddBlock's corners lie at -1 and 1: 0.25 gives a box 0.5 wide.
Matrix4 Place(Vector3 position, Vector3 halfSize, Vector3 degrees = Vector3(0)) {
  return MatrixOf(position, FromEuler(degrees), halfSize);
}

}  // namespace

void AddBlock(MeshData& mesh, const Matrix4& place, Colour colour, Vector2 uv, float sharpness, int steps) {
  SmoothSurface block;
  const auto corner = [&](int i) {
    // Bits 0, 1 and 2 choose the side in x, y and z, so 5 is (1, -1, 1) before the matrix moves
    // it.
    return Vector3(place * Vector4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1, 1));
  };
  // In each face the cross product of the first two edges points outwards. A matrix that mirrors
  // would turn the block inside out.
  for (const std::array<int, 4>& face :
       {std::array{1, 3, 7, 5}, std::array{0, 4, 6, 2}, std::array{2, 6, 7, 3}, std::array{0, 1, 5, 4},
        std::array{4, 5, 7, 6}, std::array{0, 2, 3, 1}}) {
    block.AddCell(0, 0, 0, {corner(face[0]), corner(face[1]), corner(face[2]), corner(face[3])}, false);
    for (size_t i = 0; i < 4; ++i) block.Sharpen(corner(face[i]), corner(face[(i + 1) % 4]), sharpness);
  }
  block.Divide(steps);
  block.MakeNormals();
  block.Draw(mesh, colour, uv);
}

// Of paired parts only the right one is made here, at positive x.
void AddMountedParts(const CarSkin& skin, MeshData& body, MeshData& details) {
  const CarShape& s = skin.Shape();
  const float axle = s.Wheelbase / 2, tail = skin.Tail();
  constexpr Vector2 paint(0.999f, 0.999f);  // a corner of the picture that holds nothing but paint
  const auto add = [&](const Matrix4& place, int swatch, float sharpness = 1, int steps = 2) {
    AddBlock(details, place, Colours::White, CarModel::SwatchUv(swatch), sharpness, steps);
  };

  // A mirror on its arm, where the belt meets the windscreen.
  const Vector3 foot =
      skin.Nearest(kSide, {s.Width / 2, s.BeltHeight + 0.03f, axle - s.ScreenBase - 0.28f}).Position;
  const Vector3 mirror = foot + Vector3(0.11f, 0.065f, 0.0f);
  AddBlock(body, Place(mirror, {0.092f, 0.056f, 0.062f}, {0, 14, 4}), Colours::White, paint, 0.8f);
  add(Place(mirror + Vector3(-0.008f, 0, -0.046f), {0.074f, 0.042f, 0.012f}, {0, 14, 4}), CarModel::kChrome);
  add(Place(foot + Vector3(0.03f, 0.018f, 0), {0.06f, 0.012f, 0.03f}, {0, 0, 30}), CarModel::kGloss, 1, 1);

  // Door handles.
  float end = axle - s.ScreenBase - 0.04f;
  // Walks back from the front door's leading edge, with the same lengths as the seams in
  // car_paint.cpp, so keep them in step. With a DoorLength of 1 the handles sit 0.84 and 1.64
  // behind that edge.
  for (int i = 0; i < s.Doors / 2; ++i) {
    end -= s.DoorLength * (i ? 0.8f : 1.0f);
    const float z = end + 0.16f;
    const Vector3 at = skin.Nearest(kSide, {s.Width, skin.LineHeight(kShoulder, z) - 0.045f, z}).Position;
    const Matrix4 place = Place({at.x + 0.004f, at.y, z}, {0.012f, 0.015f, 0.085f});
    if (s.Chrome > 0) {
      add(place, CarModel::kChrome, 1, 1);
    } else {
      AddBlock(body, place, Colours::White, paint, 1, 1);
    }
  }

  // Two scoops on the bonnet.
  if (s.Scooped > 0) {
    const Vector3 at = skin.Nearest(kTop, {0.21f, s.HoodHeight, axle - s.ScreenBase * 0.5f}).Position;
    // The block is centred on the bonnet, so its lower half is sunk and about Scooped stands out.
    AddBlock(body, Place(at, {0.13f, s.Scooped, 0.3f}, {-4, 0, 0}), Colours::White, paint, 1.2f);
    add(Place(at + Vector3(0, s.Scooped * 0.35f, 0.24f), {0.095f, s.Scooped * 0.45f, 0.05f}),
        CarModel::kBlack, 1, 1);
  }

  // Exhausts look out under the tail.
  for (int i = 0; i < s.Exhausts; ++i) {
    MeshData pipe;
    const float r = s.ExhaustSize;
    // The profile goes along the outside, over the lip and back into the bore.
    AddLathe(pipe, {{r, -0.16f}, {r, 0.0f}, {r * 0.86f, 0.004f}, {r * 0.84f, -0.1f}}, 20, Colours::White,
             CarModel::SwatchUv(CarModel::kChrome));
    // A black disc closes the bore. It is slightly wider than the bore at that depth, so no ring
    // of daylight shows around it.
    AddLathe(pipe, {{r * 0.86f, -0.09f}, {0.002f, -0.09f}}, 12, Colours::White,
             CarModel::SwatchUv(CarModel::kBlack));
    // Pipes are 2.25 radii apart, which leaves a quarter of a radius between them. Each looks up
    // the tail at its own x and so follows its curve.
    const Vector3 at(s.ExhaustPlace + static_cast<float>(i) * r * 2.25f, s.RideHeight + 0.18f, 0);
    const float z = skin.Nearest(kRear, {at.x, at.y, tail}).Position.z - 0.005f;
    details.Add(pipe, MatrixOf({at.x, at.y, z}, FromEuler({0, 90, 0}), Vector3(1)), 0);
  }

  // A wing on two stands.
  if (s.WingHeight > 0) {
    const float height = s.TailHeight + s.WingHeight, z = tail + 0.2f, half = s.Width * 0.42f;
    // Reaches from 0.09 beyond the middle to just past the end plate, so a mirrored half would
    // overlap it without a slit.
    add(Place({half * 0.5f - 0.04f, height, z}, {half * 0.5f + 0.05f, 0.014f, 0.15f}, {-7, 0, 0}),
        CarModel::kGloss, 1.5f);
    add(Place({half, height - 0.01f, z}, {0.008f, 0.07f, 0.17f}), CarModel::kGloss, 2, 1);
    // Before the tilt, the stand goes 0.02 into the tail and 0.02 past the wing's middle, which
    // hides both ends.
    add(Place({half * 0.55f, height - s.WingHeight / 2, z + 0.02f}, {0.009f, s.WingHeight / 2 + 0.02f, 0.07f},
              {-12, 0, 0}),
        CarModel::kGloss, 2, 1);
  }
}

void AddInterior(const CarSkin& skin, MeshData& interior) {
  const CarShape& s = skin.Shape();
  const float axle = s.Wheelbase / 2, floor = s.RideHeight + 0.08f;
  // A short roof pulls the seat forward: with ScreenTop 0.9 and RoofEnd 1.5 it takes 1.02 behind
  // the front axle, not 1.22.
  const float cowl = axle - s.ScreenBase, deck = axle - s.GlassEnd,
              seat = axle - std::min(s.ScreenTop + 0.32f, s.RoofEnd - 0.48f);  // heads stay under the roof
  // Alpha is 1 for the driver's parts and 0 for the rest of the cabin.
  const auto add = [&](Vector3 position, Vector3 halfSize, Vector3 degrees, float shade, float alpha = 0,
                       float sharpness = 0.8f, int steps = 1) {
    AddBlock(interior, Place(position, halfSize, degrees), Colour(shade, shade, shade, alpha), Vector2(0),
             sharpness, steps);
  };

  // A tub, so that nobody looks through the car: walls up to the belt, and the roof's lining.
  constexpr int pieces = 10;
  const float width = s.Width / 2 - 0.14f;
  for (int i = 0; i < pieces; ++i) {
    const auto corner = [&](int k, float x, float y) {
      return Vector3(x, y, cowl + 0.05f + (deck - cowl) * static_cast<float>(k) / pieces);
    };
    const auto belt = [&](int k) { return skin.LineHeight(kBelt, corner(k, 0, 0).z) - 0.01f; };
    const auto roof = [&](int k) { return skin.LineHeight(kRail, corner(k, 0, 0).z) - 0.06f; };
    const auto quad = [&](std::array<Vector3, 4> corners, Vector3 normal, float shade) {
      const auto first = static_cast<uint32_t>(interior.Positions.size());
      // Corners may come in either order: if they face away from the normal, swapping the second
      // and fourth reverses the winding.
      const Vector3 facing = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
      if (glm::dot(facing, normal) < 0) std::swap(corners[1], corners[3]);
      // The four arrays must grow together, since the last loop finds a colour's normal by the
      // same index.
      for (const Vector3& place : corners) {
        interior.Positions.push_back(place);
        interior.Normals.push_back(normal);
        interior.Uv.emplace_back(0);
        interior.Colours.emplace_back(shade, shade, shade, 0.0f);
      }
      interior.AddQuad(first, first + 1, first + 2, first + 3);
    };
    for (float side : {-1.0f, 1.0f})
      quad({corner(i, side * width, floor), corner(i + 1, side * width, floor),
            corner(i + 1, side * width, belt(i + 1)), corner(i, side * width, belt(i))},
           {-side, 0, 0}, 0.035f);
    quad({corner(i, -width, floor), corner(i + 1, -width, floor), corner(i + 1, width, floor),
          corner(i, width, floor)},
         {0, 1, 0}, 0.015f);
    const float half = s.Width * s.RoofWidth * 0.5f - 0.12f;
    // Taking the lower end leaves out pieces where the roof line drops towards the screens. With a
    // Height of 1.4, both ends have to be above 1.25.
    if (!s.Open && std::min(roof(i), roof(i + 1)) > s.Height - 0.15f)
      quad({corner(i, -half, roof(i)), corner(i + 1, -half, roof(i + 1)), corner(i + 1, half, roof(i + 1)),
            corner(i, half, roof(i))},
           {0, -1, 0}, 0.03f);
  }

  const float hip = floor + 0.16f, head = s.Height - 0.2f;
  add({0, s.BeltHeight - 0.1f, cowl - 0.12f}, {width, 0.09f, 0.26f}, {12, 0, 0}, 0.05f);
  add({0, hip, seat + 0.1f}, {0.1f, 0.1f, 0.5f}, {}, 0.04f);
  const float place = std::min(0.36f, s.Width * s.RoofWidth / 2 - 0.17f);  // of each seat, beside the middle
  // Half the height of the backrest. Its foot stays 0.04 below the hip, and in a low car its top
  // comes out exactly at head, before the tilt.
  const float back = std::min(0.36f, (head - hip) / 2 + 0.02f);
  for (float x : {-place, place}) {
    add({x, hip, seat}, {0.25f, 0.09f, 0.27f}, {-8, 0, 0}, 0.06f);
    add({x, hip - 0.04f + back, seat - 0.3f}, {0.24f, back, 0.09f}, {-16, 0, 0}, 0.07f);
    add({x, std::min(hip + 0.7f, head - 0.03f), seat - 0.42f}, {0.13f, 0.1f, 0.06f}, {-16, 0, 0}, 0.06f);
  }
  MeshData wheel;
  AddLathe(wheel, {{0.165f, 0}, {0.175f, 0.012f}, {0.187f, 0}, {0.175f, -0.012f}, {0.165f, 0}}, 20,
           Colour(0.02f, 0.02f, 0.02f, 0));
  const Matrix4 column =
      MatrixOf({-place, s.BeltHeight - 0.06f, cowl - 0.5f}, FromEuler({-22, 90, 0}), Vector3(1));
  interior.Add(wheel, column, 0);

  // The driver: helmet, body and arms.
  const float top = std::min(head, hip + 0.78f);
  // The centre is at most 0.2 below Height and the half size is 0.15, so at least 0.05 stays free
  // above the helmet.
  add({-place, top, seat - 0.26f}, {0.135f, 0.15f, 0.155f}, {}, 0.5f, 1, 0.2f, 3);
  add({-place, top - 0.01f, seat - 0.16f}, {0.1f, 0.045f, 0.07f}, {}, 0.01f, 1, 0.4f);
  add({-place, top - 0.38f, seat - 0.2f}, {0.23f, 0.27f, 0.14f}, {-12, 0, 0}, 0.10f, 1, 0.2f);
  for (float x : {-place - 0.2f, -place + 0.2f})
    add({x, top - 0.33f, seat + 0.02f}, {0.055f, 0.055f, 0.24f}, {-12, 0, 0}, 0.10f, 1, 0.2f);

  // The light that comes in from above, as it will always be.
  for (size_t i = 0; i < interior.Colours.size(); ++i) {
    // Faces that look up keep their full colour, upright ones get 0.67 and those that look down
    // 0.45. The loop covers the whole mesh, so it must come after the last part, and anything
    // already in the mesh would be darkened too.
    const float light = 0.45f + 0.55f * Clamp01(interior.Normals[i].y * 0.6f + 0.4f);
    interior.Colours[i] = (interior.Colours[i] * light).WithAlpha(interior.Colours[i].A);
  }
}
