// Wheels: tyre and brake disc as one mesh, the rim with its spokes as another, and the calliper, which doesn't
// turn. The outside faces +x, and the hub stands at the origin.
#include "content/cars/car_edges.h"
#include "content/cars/car_work.h"

namespace {

constexpr Colour kPolished{0.9f, 0.91f, 0.93f}, kBarrel{0.13f, 0.13f, 0.14f};

class WheelMaker {
 public:
  // With the default front tyre, 0.245 wide, and no dish, half the width is 0.1225, the rim's
  // radius 0.266, the spokes' face at x 0.115 and the disc at 0.030. A dish moves face and disc
  // inwards together.
  WheelMaker(const CarWork& work, float width)
      : mWork(work),
        s(work.Shape),
        mHalf(width / 2),
        mRim(s.WheelRadius * s.RimSize),
        mFace(mHalf * 0.94f - s.RimDish),
        mDisc(mFace - 0.085f),
        mSegments(work.Detail == CarDetail::Outline ? 12
                  : work.IsFine()                   ? 40
                                                    : 28) {}

  // pictures/Cars/_Wheel.svg is a plate: the disc up to 0.56 of its radius, the shade under the car up to 0.6, the
  // barrel, the tyre's wall from 0.66 to 0.9, and beyond that half of the tread.
  MeshData Tyre() const {
    const float r = s.WheelRadius, wall = r - mRim;
    // The shade begins where the tread bends inwards, or a low sun would draw a bright ring there.
    const std::vector<Vector2> inside =
        mWork.IsFine() ? std::vector<Vector2>{{r - 0.003f, -mHalf * 0.78f}, {r - 0.03f, -mHalf}, {0, -mHalf}}
                       : std::vector<Vector2>{{r, -mHalf}, {0, -mHalf}};
    // The outline runs from the tread to just inside the rim. It starts at the first point of the
    // shade, so that the two meshes meet without a gap.
    const std::vector<Vector2> line =
        mWork.IsFine()
            ? std::vector<Vector2>{inside[0],
                                   {r, 0},
                                   {r - 0.003f, mHalf * 0.76f},
                                   {r - 0.011f, mHalf * 0.91f},
                                   {r - 0.028f, mHalf * 0.99f},
                                   {mRim + wall * 0.4f, mHalf * 1.02f},
                                   {mRim + 0.012f, mHalf * 0.97f},
                                   {mRim - 0.004f, mHalf * 0.88f}}
            : std::vector<Vector2>{
                  inside[0], {r, mHalf * 0.72f}, {r - 0.025f, mHalf}, {mRim - 0.004f, mHalf * 0.92f}};
    MeshData mesh = MakeLathe(line, mSegments);
    Paint(mesh, [&](float from, float x) {
      // The tread goes from 0.99 in its middle down to 0.905 at the edges, the same on both sides.
      // Below it, the wall is spread over 0.66 to 0.9 by its distance from the rim.
      return from > r - 0.02f ? 0.99f - 0.085f * std::abs(x) / mHalf
                              : Lerp(0.66f, 0.9f, (from - mRim) / (wall - 0.022f));
    });
    const float disc = DiscRadius();
    MeshData brake = MakeLathe({{disc, mDisc}, {0, mDisc}}, mSegments);
    // Ends at 0.555, just short of 0.56, so that the shade doesn't bleed into the disc's edge.
    Paint(brake, [&](float from, float) { return from / disc * 0.555f; });
    // A plain plate 2 cm behind the brake disc, which closes the view through the wheel.
    const MeshData barrel = MakeLathe({{r - 0.015f, mDisc - 0.02f}, {0, mDisc - 0.02f}}, mSegments / 2);
    if (mWork.Detail != CarDetail::Outline) mesh.Add(brake);
    // One point of the plate colours a whole mesh: 0.817 is 0.317 from the middle, or 0.634 of the
    // radius, in the barrel's ring. In the same way 0.792 gives 0.584, in the ring of the shade.
    mesh.Add(WithUv(barrel, {0.817f, 0.5f}));
    // This line also runs from the tread to the axis, so its flat part would face +x like the
    // brake disc. Turned inside out, it faces the car.
    mesh.Add(WithUv(InsideOut(MakeLathe(inside, mSegments)), {0.792f, 0.5f}));
    return mesh;
  }

  // The alpha of a corner is 0 on what blurs at speed.
  MeshData Rim() const {
    // A dish narrows the well as it deepens it: with 0.1, the inner radius shrinks by a further
    // 0.035.
    const float lip = mHalf * 0.95f, inner = mRim - 0.02f - s.RimDish * 0.35f;
    const Colour edge = s.RimDish > 0 || s.Machined ? kPolished : s.RimTint;
    MeshData mesh = Coloured(MakeLathe(mWork.IsFine() ? std::vector<Vector2>{{mRim + 0.005f, lip - 0.006f},
                                                                             {mRim + 0.002f, lip + 0.003f},
                                                                             {mRim - 0.006f, lip + 0.004f},
                                                                             {mRim - 0.013f, lip - 0.004f},
                                                                             {inner, mFace - 0.016f}}
                                                      : std::vector<Vector2>{{mRim + 0.004f, lip},
                                                                             {mRim - 0.008f, lip},
                                                                             {inner, mFace - 0.016f}},
                                       mSegments),
                             edge);
    // Leads back to the x of the plate that Tyre puts behind the disc, so the well has a bottom.
    mesh.Add(
        Coloured(MakeLathe({{inner, mFace - 0.016f}, {inner - 0.008f, mDisc - 0.02f}}, mSegments), kBarrel));
    // The spokes reach 8 mm into the rim, which hides their ends. Five of them stand 72 degrees
    // apart.
    for (int i = 0; i < s.Spokes; ++i)
      mesh.Add(Placed(Spoke(inner + 0.008f), Vector3(0), {360 * Share(i, s.Spokes), 0, 0}));
    AddHub(mesh);
    // Must come after the last part is added: it needs the whole mesh, and its results replace the
    // picture places that the parts brought along.
    const std::vector<float> nearness = NearnessToEdges(mesh);
    for (size_t i = 0; i < nearness.size(); ++i) mesh.Uv[i] = {nearness[i], 0};
    return mesh;
  }

  // What the spokes run together into at speed. The shader knows it by its alpha.
  MeshData Dish() const {
    // The spokes rise to 6 mm behind the face at most, so this lies 2 mm in front of them. Its
    // radius is the one at which they end.
    const float x = mFace - 0.004f;
    return Coloured(MakeLathe({{mRim - 0.012f - s.RimDish * 0.35f, x}, {0, x}}, std::max(12, mSegments / 2)),
                    SpokeColour().WithAlpha(0.5f));
  }

  // It sits at the top; its node turns it to the rear.
  MeshData Calliper() const {
    std::vector<std::vector<Vector3>> sections;
    for (const float along : {-1.0f, -0.94f, -0.6f, -0.2f, 0.2f, 0.6f, 0.94f, 1.0f}) {
      // The ends shrink to a twentieth, which all but closes them. Between them the section tapers
      // gently, from 0.99 near the middle to 0.73 at 0.94.
      const float size = std::abs(along) == 1 ? 0.05f : 1 - 0.3f * along * along;
      std::vector<Vector3>& section = sections.emplace_back();
      // The first number is measured outwards from the axle, the second along it, away from the
      // disc. The eight sections spread over 32 degrees to either side of the top.
      for (const Vector2 at : {Vector2(-0.045f, 0),
                               {-0.04f, 0.022f},
                               {-0.025f, 0.028f},
                               {0.02f, 0.028f},
                               {0.03f, 0.02f},
                               {0.032f, -0.01f}})
        section.push_back(FromEuler({along * 32, 0, 0}) *
                          Vector3(mDisc + at.y * size, DiscRadius() - 0.018f + at.x * size, 0));
    }
    return Coloured(MakeLoft(sections, false), s.Calliper);
  }

 private:
  // Brake and calliper share this, so that the one stays on the edge of the other.
  float DiscRadius() const { return mRim * 0.76f - s.RimDish * 0.3f; }
  Colour SpokeColour() const { return s.Machined ? kPolished : s.RimTint; }
  float HubX() const { return mFace - 0.045f; }

  static void Paint(MeshData& mesh, const std::function<float(float from, float x)>& share) {
    for (size_t i = 0; i < mesh.Positions.size(); ++i) {
      const Vector3 at = mesh.Positions[i];
      const float from = std::hypot(at.y, at.z);
      // Straight up with a share of 0.9 gives (0.5, 0.95). A corner on the axis has no direction
      // and takes the middle, where a division by 0 would give NaN.
      mesh.Uv[i] = 0.5f + (from > 0 ? Vector2(at.z, at.y) / from : Vector2(0)) * (0.5f * share(from, at.x));
    }
  }

  // One of them, pointing up: a bar, or several.
  MeshData Spoke(float end) const {
    // The angles below are parts of the gap between two spokes, so a pattern closes up with any
    // number of them. Widths are halves, measured from the middle of a bar.
    const float gap = 360 / static_cast<float>(s.Spokes), w = s.SpokeWidth;
    MeshData mesh;
    const auto bar = [&](Vector2 along, Vector2 degrees, Vector2 widths) {
      mesh.Add(Bar(end, along, degrees, widths));
    };
    if (s.Rim == CarRim::Straight) bar({0, 1}, {0, 0}, {w * 0.62f, w * 0.45f});
    if (s.Rim == CarRim::Twisted) bar({0, 1}, {0, gap * 0.5f}, {w * 0.5f, w * 0.5f});
    if (s.Rim == CarRim::Forked) bar({0, 0.45f}, {0, 0}, {w * 0.5f, w * 0.42f});
    for (const float side : {-gap, gap}) {
      if (s.Rim == CarRim::Split) bar({0, 1}, {side * 0.2f, side * 0.13f}, {w * 0.3f, w * 0.24f});
      // With five spokes, one bar runs from -18 to 54 degrees and the next spoke's mirrored one
      // from 90 to 18, so they cross between the spokes.
      if (s.Rim == CarRim::Crossed) bar({0, 1}, {side * -0.25f, side * 0.75f}, {w * 0.24f, w * 0.2f});
      // The arms begin at 0.38, before the stem ends at 0.45; the overlap hides the joint.
      if (s.Rim == CarRim::Forked) bar({0.38f, 1}, {side * 0.03f, side * 0.24f}, {w * 0.27f, w * 0.22f});
    }
    return mesh;
  }

  // Each pair is what it has at its inner and at its outer end. It arches out from the hub.
  MeshData Bar(float end, Vector2 along, Vector2 degrees, Vector2 widths) const {
    const int steps = mWork.IsFine() ? 3 : 1;
    const auto place = [&](float t, float angle) {
      return FromEuler({angle, 0, 0}) * Vector3(0, Lerp(0.045f, end, t), 0);
    };
    const Vector3 from = place(along.x, degrees.x), to = place(along.y, degrees.y);
    // Lies in the plane of the wheel, square to the bar. The two ends must differ, or there is
    // nothing to normalize.
    const Vector3 side = glm::normalize(glm::cross(Vector3(1, 0, 0), to - from));
    std::vector<std::vector<Vector3>> face, left, right;
    for (int i = 0; i <= steps; ++i) {
      // t runs along this bar, rise along the whole way from hub to rim. Stem and arms of a fork
      // so lie on the same arch.
      const float t = Share(i, steps), half = Lerp(widths.x, widths.y, t), rise = Lerp(along.x, along.y, t);
      // The curve is steep at the hub and flat at the rim: halfway out, it has climbed three
      // quarters of the 39 mm.
      const Vector3 middle =
          Lerp(from, to, t) + Vector3(Lerp(HubX(), mFace - 0.006f, rise * (2 - rise)), 0, 0);
      const Vector3 bevel(-0.003f, 0, 0), back(-0.03f, 0, 0);
      face.push_back({middle - side * half + bevel, middle, middle + side * half + bevel});
      left.push_back({middle - side * (half + 0.003f) + back, middle - side * half + bevel});
      right.push_back({middle + side * half + bevel, middle + side * (half + 0.003f) + back});
    }
    const auto strip = [](const std::vector<std::vector<Vector3>>& sections, Vector3 facing, Colour colour) {
      const MeshData mesh = MakeLoft(sections, false);
      // Which way a loft faces depends on the order of its sections, and that differs between the
      // strips. One normal is compared with the side wanted, and the mesh turned if they disagree.
      return Coloured(glm::dot(mesh.Normals[1], facing) < 0 ? InsideOut(mesh) : mesh, colour.WithAlpha(0));
    };
    MeshData mesh = strip(face, {1, 0, 0}, SpokeColour());
    if (!mWork.IsFine()) return mesh;
    mesh.Add(strip(left, -side, s.RimTint * 0.7f));
    mesh.Add(strip(right, side, s.RimTint * 0.7f));
    return mesh;
  }

  void AddHub(MeshData& mesh) const {
    const float x = HubX();
    // Reaches out to 74 mm and so covers the inner ends of the bars, which begin at 45 mm.
    mesh.Add(Coloured(MakeLathe({{0.074f, x - 0.02f}, {0.068f, x + 0.008f}, {0, x + 0.004f}}, mSegments / 2),
                      s.RimTint));
    if (!mWork.IsFine()) return;
    mesh.Add(Coloured(MakeLathe({{0.03f, x}, {0.028f, x + 0.016f}, {0.021f, x + 0.019f}}, 16), kPolished));
    mesh.Add(Coloured(MakeLathe({{0.021f, x + 0.019f}, {0, x + 0.021f}}, 16),
                      s.RimDish > 0 ? kPolished : kBarrel));
    // Six segments make the hexagon. At 49 mm from the axle it stands between the middle cap, 30
    // mm wide, and the hub's edge.
    const MeshData nut =
        Placed(MakeLathe({{0.009f, 0}, {0.008f, 0.007f}, {0, 0.007f}}, 6), {x + 0.005f, 0.049f, 0});
    // Half a step of 72 degrees is added, so with five spokes the nuts sit between them.
    for (int i = 0; i < 5; ++i)
      mesh.Add(Coloured(Placed(nut, Vector3(0), {360 * Share(i, 5) + 36, 0, 0}), kBarrel.WithAlpha(0)));
  }

  const CarWork& mWork;
  const CarShape& s;
  // They are set in the order of this declaration, and mFace needs mHalf as mDisc needs mFace, so
  // it can't be changed freely.
  float mHalf, mRim, mFace, mDisc;  // half the width, the rim's radius, and x of spokes and disc
  int mSegments;
};

}  // namespace

// The width is the one measure that doesn't come from the shape, so tyres of different widths need
// a call each. The maker only refers to the work, and the meshes outlive it.
CarModel::Wheel MakeWheel(const CarWork& work, float width) {
  const WheelMaker maker(work, width);
  return {maker.Tyre(), maker.Rim(), maker.Dish(), maker.Calliper()};
}
