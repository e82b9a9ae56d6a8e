/*
 * Fills a square picture from the painted triangles of a skin, working out each pixel from the
 * spot on the car that it covers. MakeCarPaint walks the triangles, FillTriangle hands it pixels
 * with their weights, and the corner blended from them goes to Gaps, which returns the distance to
 * the closest seam. That distance darkens alpha, while the other channels come from position and
 * patch. One Gaps serves the whole picture, so its running minimum has to start afresh at every
 * query.
 */
#include "content/car_paint.h"

#include <algorithm>
#include <cmath>

namespace {

using Corner = Shell::Corner;

// How far a place is from the nearest gap between two panels.
class Gaps : private CarShape {
 public:
  // The shape is copied into the private base so that its measures can be used by bare name. The
  // skin is only referred to and must outlive this object.
  explicit Gaps(const CarSkin& skin) : CarShape(skin.Shape()), mSkin(skin) {}

  // Starts from 1, far beyond where MakeCarPaint darkens anything, so a patch without seams counts
  // as clear.
  float From(const Corner& at) {
    mNearest = 1;
    if (at.Patch == kSide) FindSide(at);
    if (at.Patch == kTop) FindTop(at);
    if (at.Patch == kRear) FindRear(at);
    return mNearest;
  }

 private:
  void Line(float distance, bool there = true) {
    if (there) mNearest = std::min(mNearest, std::abs(distance));
  }

  void FindSide(const Corner& at) {
    const Vector3& p = at.Position;
    const float axle = Wheelbase / 2, belt = mSkin.LineHeight(kBelt, p.z), sill = RideHeight + 0.13f;
    // Zero from 0.5 above the sill, 0.06 at the sill itself. There the front edge moves back by
    // 0.03 and the rear edge forward by 0.06, so the door is 0.09 shorter at its foot.
    const float curve = std::max(0.0f, 0.5f - (p.y - sill)) * 0.12f;  // doors narrow towards the sill
    const float front = axle - ScreenBase - 0.04f, rear = front - DoorLength;
    const bool aboveSill = p.y > sill;
    Line(p.z - front + curve * 0.5f, aboveSill && p.y < belt);
    Line(p.z - rear - curve, aboveSill);
    Line(p.y - sill, p.z < front - curve * 0.5f && p.z > rear + curve);
    if (Doors == 4) {
      const float last = rear - DoorLength * 0.8f;
      const float arch =
          std::hypot(p.z + axle, p.y - WheelRadius) - mSkin.ArchRadius() - 0.06f;  // around the wheel
      // Positive inside the rear door. The smaller value wins, so the back edge runs straight
      // until the wheel arch cuts in and then follows the arch; the sill seam stops where this
      // turns negative.
      const float edge = std::min(p.z - last, arch);
      Line(edge, aboveSill && p.z < rear && p.z > last - 0.03f);
      Line(p.y - sill, p.z < rear && edge > 0);
    }
    // Bumpers end at the arches, and run on to the lamps.
    const float archTop = WheelRadius + mSkin.ArchRadius() * 0.7f, away = mSkin.ArchRadius() * 0.6f;
    const float lamp = mSkin.Nose() - (HeadLamp.X + HeadLamp.Width / 2 - Width * 0.42f) / 0.6f;
    Line(p.y - Lerp(archTop, HeadLamp.Y, InverseLerp(axle + away, lamp, p.z)),
         p.z > axle + away && p.z < lamp);
    // FindRear uses the same height, so that the bumper seam carries on round the corner. Change
    // both together.
    Line(p.y - archTop, p.z < -axle - away);
    if (at.Place.y > kBelt)
      Line((static_cast<float>(kRail) - at.Place.y) * 0.1f - 0.02f, p.z > axle - ScreenBase);
    // The filler cap.
    Line(std::hypot(p.z + axle + 0.03f, p.y - WheelRadius - mSkin.ArchRadius() - 0.14f) - 0.06f);
  }

  void FindTop(const Corner& at) {
    if (at.Place.x < 1.2f && at.Place.x > 0.4f) Line(mSkin.Behind(at, kNose) - 0.1f);
    // Both are positive on the boot lid. Each one limits the other's seam, so the two meet at a
    // corner instead of crossing.
    const float inside = mSkin.FromRail(at) - 0.05f, start = mSkin.Behind(at, kDeck) - 0.06f;
    if (Tail == CarTail::Boot && at.Place.x > kDeck) {
      Line(inside, start > 0);
      Line(start, inside > 0);
    }
  }

  void FindRear(const Corner& at) {
    const float bumper = WheelRadius + mSkin.ArchRadius() * 0.7f;
    Line(at.Position.y - bumper);
    Line(at.Position.x - Width * 0.36f, at.Position.y > bumper);
  }

  const CarSkin& mSkin;
  float mNearest = 1;
};

// Calls draw(x, y, a, b, c) for every pixel of a triangle, and for those that touch its edge, so that smooth
// reading finds nothing else there.
template <class Draw>
void FillTriangle(const std::array<Vector2, 3>& at, int size, Draw draw) {
  const Vector2 ab = at[1] - at[0], ac = at[2] - at[0];
  // Twice the signed area. Dividing by it makes the weights positive inside for either winding.
  const float area = ab.x * ac.y - ab.y * ac.x;
  if (std::abs(area) < 1e-6f) return;
  // With two legs of 10 pixels at a right angle, area is 100 and the margin -0.15, which reaches
  // 1.5 pixels beyond each leg. The weights still add up to 1 there, so draw extrapolates.
  const float margin = -1.5f / std::sqrt(std::abs(area));
  const Vector2 low = glm::min(glm::min(at[0], at[1]), at[2]) - 1.5f,
                high = glm::max(glm::max(at[0], at[1]), at[2]) + 1.5f;
  for (int y = std::max(0, static_cast<int>(low.y)); y <= std::min(size - 1, static_cast<int>(high.y)); ++y)
    for (int x = std::max(0, static_cast<int>(low.x)); x <= std::min(size - 1, static_cast<int>(high.x));
         ++x) {
      const Vector2 from = Vector2(x, y) - at[0];
      const float b = (from.x * ac.y - from.y * ac.x) / area, c = (ab.x * from.y - ab.y * from.x) / area,
                  a = 1 - b - c;
      if (a >= margin && b >= margin && c >= margin) draw(x, y, a, b, c);
    }
}

}  // namespace

Image MakeCarPaint(const CarSkin& skin, const Shell::Piece& painted, int size) {
  Image image(size, size, Colour(0, 0, 0.5f, 1));
  Gaps gaps(skin);
  const CarShape& s = skin.Shape();
  for (size_t i = 0; i + 2 < painted.size(); i += 3) {
    const Corner &first = skin.Surface.Corners[painted[i]], &second = skin.Surface.Corners[painted[i + 1]],
                 &third = skin.Surface.Corners[painted[i + 2]];
    for (Vector2 Corner::* uv : {&Corner::Uv, &Corner::Uv2}) {
      const auto scale = static_cast<float>(size);
      const std::array at{first.*uv * scale - 0.5f, second.*uv * scale - 0.5f, third.*uv * scale - 0.5f};
      FillTriangle(at, size, [&](int x, int y, float a, float b, float c) {
        // The copy keeps the first corner's patch, which cannot be blended, so a triangle is taken
        // to lie on one patch.
        Corner corner = first;
        corner.Position = first.Position * a + second.Position * b + third.Position * c;
        corner.Place = first.Place * a + second.Place * b + third.Place * c;
        const float gap = gaps.From(corner);
        // Darkest, 0.07, up to 0.0012 from a seam and gone from 0.0032 on. The soft shadow is
        // wider: 0.75 at the seam and about 0.9 at a distance of 0.01.
        const float line = 1 - 0.93f * Clamp01(1.6f - gap / 0.002f),
                    soft = 1 - 0.25f * std::exp(-gap * 90.0f);
        const float ground = 0.72f + 0.28f * Clamp01((corner.Position.y - s.RideHeight) * 4);
        const bool roof = corner.Patch == kTop ? corner.Place.x > kCowl && corner.Place.x < kDeck
                                               : CarSkin::LineOf(corner) > kBelt && corner.Patch == kSide;
        const bool lower = CarSkin::LineOf(corner) < kShoulder;
        const Vector3& p = corner.Position;
        const float weather = 0.5f + 0.5f * std::sin(p.z * 9 + p.y * 5) * std::sin(p.x * 11 + p.y * 7);
        // Few shades make long runs of equal pixels, which are stored small and read quickly.
        const auto shade = [](float value, float count) { return std::round(value * count) / count; };
        image.Set(x, y,
                  Colour(roof ? 1.0f : 0.0f, lower ? 1.0f : 0.0f, shade(weather, 3),
                         shade(line * soft * ground, 32)));
      });
    }
  }
  return image;
}
