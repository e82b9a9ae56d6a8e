#include "content/cars/car_paint.h"

#include "content/cars/car_maths.h"
#include "content/cars/triangle_pixels.h"

namespace {

constexpr float kPrimerFrom = 0.75f;  // in the blue of the mask

struct Spot {
  Vector3 Place, Normal;
  int Patch;
};

// How far a place is from the nearest gap between two panels.
class Gaps {
 public:
  explicit Gaps(const CarSkin& skin) : s(skin.Shape), mTailBumper(skin.EndHeight(false, 0.52f)) {}

  float From(const Spot& at) {
    mNearest = 1;
    if (at.Patch > CarSkin::kTop) return mNearest;
    if (at.Place.x > s.Width * 0.38f) FindOnFlank(at.Place);
    if (at.Place.y > s.NoseHeight - 0.02f) FindBonnet(at.Place);
    if (s.Tail != CarTail::Bed) FindBoot(at.Place);
    // Bumpers that aren't chrome are panels, from arch to arch.
    Line(at.Place.y - mTailBumper - 0.03f, s.Chrome == 0 && at.Place.z < -s.Axle());
    return mNearest;
  }

 private:
  void Line(float distance, bool there = true) {
    if (there) mNearest = std::min(mNearest, std::abs(distance));
  }

  void FindOnFlank(Vector3 p) {
    const float sill = s.RideHeight + 0.075f, low = Squared(std::max(0.0f, s.BeltHeight - 0.2f - p.y));
    const float front = s.DoorZ() + 0.04f - 0.25f * Squared(p.y - 0.5f),
                rear = s.DoorZ() - s.DoorLength + low * 0.5f;
    const float arch = s.ArchRadius() + 0.08f - std::hypot(p.z + s.Axle(), p.y - s.WheelRadius);
    const auto door = [&](float from, float to) {
      Line(RoundMax(std::max({p.z - from, to - p.z, arch}), sill - p.y, 0.06f));
    };
    door(front, rear);
    if (s.Doors == 4) door(rear, s.DoorZ() - s.DoorLength * 1.8f);

    const float cap = std::hypot(p.z + s.Axle() + 0.44f, p.y - s.HaunchHeight + s.Shoulder + 0.11f) - 0.055f;
    Line(cap, s.TailZ() < -s.Axle() - 1);  // the filler cap, where the tail has room for it
  }

  void FindBonnet(Vector3 p) {
    const float across = p.x / (s.Width / 2), along = (s.NoseZ() - p.z) / (s.NoseZ() - s.CowlZ());
    const float nose = s.NoseZ() - s.NoseLean - s.NoseRound - 0.1f - s.NosePlan * 0.8f * across * across;
    Line(RoundMax(p.x - s.Width * Lerp(0.3f, 0.37f, along), p.z - nose, 0.08f), p.z > s.CowlZ() - 0.2f);
  }

  void FindBoot(Vector3 p) {
    if (p.z > s.DeckZ() + 0.1f) return;
    const float lid = std::max(p.z - s.DeckZ() + 0.05f, mTailBumper + 0.03f - p.y);
    Line(RoundMax(p.x - s.Width * 0.29f, s.Tail == CarTail::Hatch ? mTailBumper + 0.03f - p.y : lid, 0.04f));
  }

  const CarShape& s;
  float mTailBumper, mNearest = 1;
};

// Calls paint(x, y, spot) for every pixel of the right half.
template <class Paint>
void ForEachPixel(const CarSkin& skin, const Image& image, Paint paint) {
  const MeshData mesh = skin.Hemmed(CarDetail::Fine);
  const auto pixel = [&](uint32_t corner) {
    return mesh.Uv[corner] * Vector2(image.Width, image.Height) - 0.5f;
  };
  ForEachPixelOf(mesh, pixel, {image.Width, image.Height / 2}, [&](int x, int y, const InTriangle& at) {
    paint(
        x, y,
        Spot{at.Mixed(mesh.Positions), at.Mixed(mesh.Normals), static_cast<int>(mesh.Uv2[at.Corners[0]].x)});
  });
}

// Where rust has its way, from 0 to 1. It begins where water stands: in sills, arches and gaps.
float Rust(const CarShape& s, const Spot& at, float side, float fromGap, float fineGrain) {
  const Vector3 &p = at.Place, place = p * Vector3(side, 1, 1);
  const float arch = std::hypot(std::abs(p.z) - s.Axle(), p.y - s.WheelRadius) - s.ArchRadius();
  const float wet =
      std::max({Ease(0.3f, 0, p.y - s.RideHeight), Ease(0.2f, 0, arch) * Ease(0.36f, 0.44f, p.x / s.Width),
                0.55f * Ease(0.07f, 0, fromGap), 0.3f * at.Normal.y});
  return Clamp01(wet * 0.48f + (Noise(place * 3.3f) * 0.5f + fineGrain * 0.5f) * 1.15f - 0.37f);
}

// A roof in a colour of its own is paint like the rest, so that liveries run over it.
float RoofMark(const CarShape& s, const Spot& at) {
  if (s.Roof == CarRoof::White && at.Patch >= CarSkin::kCabin) return 1;
  return s.Roof == CarRoof::Black && at.Patch == CarSkin::kRoof ? 0.5f : 0;
}

// Few shades make long runs of equal pixels, which are stored small and read quickly.
float Stepped(float value, float steps) {
  return std::round(value * steps) / steps;
}

}  // namespace

Image MakePaintMask(const CarSkin& skin) {
  Image image(2048, 1024, Colour(0, 0, 0.5f, 1));
  const CarShape& s = skin.Shape;
  Gaps gaps(skin);
  ForEachPixel(skin, image, [&](int x, int y, const Spot& at) {
    const float gap = gaps.From(at), line = 1 - 0.9f * Clamp01(1.35f - gap / 0.003f);
    const float ground = 0.8f + 0.2f * Clamp01((at.Place.y - s.RideHeight) * 5);
    const bool isLower = at.Patch == CarSkin::kWall && at.Place.y < s.BeltHeight * 0.62f;
    const float sun = 0.22f + 0.4f * Clamp01(at.Normal.y);
    for (const float side : {1.0f, -1.0f}) {
      const float faded = sun + 0.6f * (Noise(at.Place * Vector3(side * 3.5f, 3.5f, 2.5f)) - 0.35f);
      const float patch = Noise(at.Place * Vector3(side * 2.4f, 2.4f, 2.4f) + 7.0f) - 0.5f;
      // On a roof, high and flat, a patch of primer would look like a stain: there it is painted over.
      const bool isRoof = at.Patch >= CarSkin::kCabin;
      const float primer = isRoof ? 0 : Ease(0.6f, 0.64f, Rust(s, at, side, 1, 0.5f + patch));
      const float weather = primer > 0 ? Lerp(kPrimerFrom, 1.0f, primer) : std::min(faded, kPrimerFrom);
      image.Set(x, side > 0 ? y : image.Height - 1 - y,
                Colour(at.Patch >= CarSkin::kCabin ? 1 : 0, isLower ? 1 : RoofMark(s, at),
                       Stepped(Clamp01(weather), 48), Stepped(line * ground, 48)));
    }
  });
  return image;
}

Image MakeRustPicture(const CarSkin& skin) {
  Image image(1024, 512, Colours::Black);
  const CarShape& s = skin.Shape;
  Gaps gaps(skin);
  ForEachPixel(skin, image, [&](int x, int y, const Spot& at) {
    const float gap = gaps.From(at);
    for (const float side : {1.0f, -1.0f}) {
      const Vector3 place = at.Place * Vector3(side, 1, 1);
      const float grain = Noise(place * Vector3(11, 7, 11)) * 0.6f + Noise(place * 29.0f) * 0.4f;
      image.Set(x, side > 0 ? y : image.Height - 1 - y,
                Colour(Stepped(Rust(s, at, side, gap, grain), 64), Stepped(Noise(place * 75.0f), 12), 0));
    }
  });
  return image;
}
