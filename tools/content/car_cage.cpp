/*
 * Turns the numbers of a CarShape into a cage of four-cornered cells and lets a SmoothSurface
 * divide it into the skin of the car. Cage first fixes where the stations lie along the car, with
 * z at 0 halfway between the axles and the front towards +z. Side then places the points of the
 * flanks, and Top and End start from Side's points, so that neighbouring patches share their
 * borders exactly. Build adds the cells of the right half, marks the edges to be kept sharp, and
 * repeats both mirrored.
 */
#include "content/car_cage.h"

#include <algorithm>
#include <functional>

namespace {

constexpr int kAcross = 4;  // points of the top from its edge to the middle

// A smooth line through a few points, without overshooting.
class Line {
 public:
  // Takes the points in any order, as callers list them from nose to tail. No two may share an x,
  // since Slope divides by the distance between neighbours.
  Line(std::vector<Vector2> points) : mPoints(std::move(points)) {
    std::ranges::sort(mPoints, {}, &Vector2::x);
  }

  // Beyond the ends the line stays level; between them, a cubic curve meets both neighbouring
  // points with their slopes.
  float At(float x) const {
    if (x <= mPoints.front().x) return mPoints.front().y;
    if (x >= mPoints.back().x) return mPoints.back().y;
    size_t i = 1;
    while (mPoints[i].x < x) ++i;
    const Vector2 a = mPoints[i - 1], b = mPoints[i];
    const float h = b.x - a.x, t = (x - a.x) / h, t2 = t * t, t3 = t2 * t;
    return a.y * (2 * t3 - 3 * t2 + 1) + Slope(i - 1) * h * (t3 - 2 * t2 + t) + b.y * (3 * t2 - 2 * t3) +
           Slope(i) * h * (t3 - t2);
  }

 private:
  float Slope(size_t i) const {
    const auto piece = [&](size_t k) {
      return (mPoints[k + 1].y - mPoints[k].y) / (mPoints[k + 1].x - mPoints[k].x);
    };
    if (i == 0) return piece(0);
    if (i + 1 == mPoints.size()) return piece(i - 1);
    const float before = piece(i - 1), after = piece(i);
    // The harmonic mean leans to the flatter side: slopes 1 and 3 give 1.5. At a peak or dip it is
    // 0, which keeps the curve from overshooting and the divisor from being 0.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
  }

  std::vector<Vector2> mPoints;
};

// Holds its own copy of the shape; mZ has to be filled before any point is asked for.
class Cage : private CarShape {
 public:
  explicit Cage(const CarShape& shape) : CarShape(shape) {
    mHalf = Width / 2;
    mAxle = Wheelbase / 2;
    mNose = mAxle + FrontOverhang;
    mTail = mNose - Length;
    // The corner of the nose stands back by 0.6 of NosePlan; End adds the same amount towards the
    // middle, which so reaches mNose.
    mZ[kNose] = mNose - NosePlan * 0.6f;
    mZ[kNoseBack] = std::max(mNose - NosePlan - 0.13f, mAxle + 0.12f);
    mZ[kFrontAxle] = mAxle - 0.02f;
    mZ[kCowl] = mAxle - ScreenBase;
    mZ[kHood] = (mAxle + mZ[kCowl]) / 2 - 0.02f;
    mZ[kHeader] = mAxle - ScreenTop;
    mZ[kPillar] = (mZ[kCowl] + mZ[kHeader]) / 2;
    mZ[kRoofEnd] = mAxle - RoofEnd;
    mZ[kRoof] = (mZ[kHeader] + mZ[kRoofEnd]) / 2;
    mZ[kDeck] = mAxle - GlassEnd;
    mZ[kGlass] = (mZ[kRoofEnd] + mZ[kDeck]) / 2;
    mZ[kTail] = mTail + TailPlan * 0.6f;
    // Keeps at least 0.4 of the way from deck to tail: with these at -1.3 and -2.2 it lies no
    // further forward than -1.66.
    mZ[kTailBack] = std::min(mTail + TailPlan + 0.13f, mZ[kDeck] * 0.6f + mZ[kTail] * 0.4f);
    mZ[kBoot] = (mZ[kDeck] + mZ[kTailBack]) / 2;
  }

  void Build(SmoothSurface& surface) const {
    for (int side : {0, 1}) {
      const auto add = [&](int patch, int columns, int rows, const std::function<Vector3(int, int)>& point) {
        for (int i = 0; i < columns; ++i)
          for (int j = 0; j < rows; ++j) {
            std::array corners{point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)};
            if (side)
              for (Vector3& corner : corners) corner.x = -corner.x;
            // Mirroring turns the order of the corners round, and the rear is laid out like the
            // front but faces the other way. So the flag is set for the left half, except at the
            // rear, where it is set for the right.
            surface.AddCell(patch + side * kOtherHalf, i, j, corners, (side == 1) != (patch == kRear));
          }
      };
      add(kSide, kStations - 1, kLines - 1, [&](int i, int j) { return Side(i, j); });
      add(kTop, kStations - 1, kAcross - 1, [&](int i, int j) { return Top(i, j); });
      add(kFront, kLines - 1, kAcross - 1, [&](int i, int j) { return End(i, j, true); });
      add(kRear, kLines - 1, kAcross - 1, [&](int i, int j) { return End(i, j, false); });

      // An edge is named by its two end points, so they have to go through the same functions and
      // the same mirroring as the cells' corners.
      const auto sharpen = [&](Vector3 a, Vector3 b, float steps) {
        if (side) a.x = -a.x, b.x = -b.x;
        if (steps > 0) surface.Sharpen(a, b, steps);
      };
      for (int i = 0; i + 1 < kStations; ++i) {
        sharpen(Side(i, kShoulder), Side(i + 1, kShoulder), Crease * 0.7f);
        sharpen(Side(i, kRocker), Side(i + 1, kRocker), 1.2f);
        sharpen(Side(i, kDoor), Side(i + 1, kDoor), Crease * 0.5f);
        sharpen(Side(i, kRail), Side(i + 1, kRail), 1.0f);
        // The bulge of the hood begins at this row, as Top lifts points 2 and 3; without a bulge
        // there is no edge to keep.
        if (i < kCowl) sharpen(Top(i, 2), Top(i + 1, 2), HoodBulge > 0 ? 1.5f : 0.0f);
      }
      for (int j = 0; j + 1 < kAcross; ++j) {
        sharpen(Top(kCowl, j), Top(kCowl, j + 1), 2.6f);
        sharpen(Top(kHeader, j), Top(kHeader, j + 1), 0.6f);
        sharpen(Top(kDeck, j), Top(kDeck, j + 1), 2.0f);
        sharpen(End(kRail, j, true), End(kRail, j + 1, true), NoseEdge);
        sharpen(End(kRail, j, false), End(kRail, j + 1, false), TailEdge * 0.8f);
        sharpen(End(kShoulder, j, true), End(kShoulder, j + 1, true), Crease * 0.5f);
        sharpen(End(kShoulder, j, false), End(kShoulder, j + 1, false), Crease * 0.6f);
        sharpen(End(kRocker, j, false), End(kRocker, j + 1, false), 1.2f);
        sharpen(End(kRocker, j, true), End(kRocker, j + 1, true), 1.2f);
      }
    }
  }

 private:
  // The line that the body would have without a cabin.
  float Fender(float at) const {
    return Line({{mNose, NoseHeight},
                 {mAxle, FenderHeight},
                 {mZ[kCowl], BeltHeight},
                 {-mAxle, HaunchHeight},
                 {mTail, TailHeight}})
        .At(at);
  }
  float HalfWidth(float at) const {  // at the shoulder
    const float door = (mZ[kPillar] + mZ[kRoof]) / 2;
    return Line({{mZ[kNose], mHalf * 0.88f},
                 {mNose - NosePlan - 0.13f, mHalf * 0.965f},
                 {mAxle, mHalf},
                 {door, mHalf - Waist},
                 {-mAxle, mHalf},
                 {mTail + TailPlan + 0.13f, mHalf * 0.97f},
                 {mZ[kTail], mHalf * 0.89f}})
        .At(at);
  }

  Vector3 Side(int i, int line) const {
    const float at = mZ[i], fender = Fender(at), width = HalfWidth(at);
    const bool cabin = i > kCowl && i < kDeck;
    const float bottom = RideHeight + (i == kNose       ? 0.02f
                                       : i == kTail     ? 0.07f
                                       : i == kTailBack ? 0.03f
                                                        : 0.0f);
    const float sill = bottom + 0.1f, shoulder = fender - Shoulder;
    // EndLean counts outwards from the car, hence the minus at the tail, where outwards is -z.
    // Between the ends, lines stand upright.
    const float lean = i == kNose ? EndLean(line, true) : i == kTail ? -EndLean(line, false) : 0.0f;
    const float fromWheel = std::min(std::abs(at - mAxle), std::abs(at + mAxle));
    // Near the wheels the flank is almost flat: within 0.2 of an axle it has 0.15 of the hollow,
    // at 0.45 it has 0.575, and all of it from 0.7.
    const float hollow = Hollow * (0.15f + 0.85f * Clamp01((fromWheel - 0.2f) / 0.5f));
    switch (line) {
      case kBottom:
        return {width - 0.09f, bottom, at + lean};
      case kRocker:
        return {width, sill, at + lean};
      case kDoor:
        return {width - hollow * 1.5f, sill + (shoulder - sill) * 0.36f, at + lean};
      case kDoorTop:
        return {width - hollow * 0.7f, sill + (shoulder - sill) * 0.74f, at + lean};
      case kShoulder:
        return {width, shoulder, at + lean};
      case kBelt:
        return {width - 0.075f, fender - 0.012f + Fin(i) * 0.7f, at + lean};
    }
    const float foot = HalfWidth(mZ[kCowl]) - 0.13f, end = HalfWidth(mZ[kDeck]) - 0.13f;
    if (!cabin) {
      const float inset = i == kCowl || i == kDeck ? 0.13f : i == kNose || i == kTail ? 0.16f : 0.2f;
      const float lift = i == kCowl ? 0.03f : i == kDeck ? DeckHeight - fender - 0.01f : 0.0f;
      return {width - inset, fender + lift + Fin(i), at + lean};
    }
    // The edge of the roof: up the pillar of the windscreen, along, and down to the deck.
    const float roof = mHalf * RoofWidth, edge = Height - 0.065f, base = Fender(mZ[kCowl]) + 0.03f;
    switch (i) {
      case kPillar:
        return {(roof + foot) / 2 + 0.015f, (edge + base) / 2 + 0.03f, at};
      case kHeader:
        return {roof, edge - 0.01f, at};
      case kRoof:
        return {roof + 0.012f, edge + 0.005f, at};
      case kRoofEnd:
        return {roof - 0.005f, edge - 0.03f, at};
      default:
        return {(roof + end) / 2, (edge + DeckHeight) / 2 + 0.03f, at};
    }
  }

  // The edges of the tail rise behind the cabin.
  float Fin(int i) const {
    // Grows evenly to the tail: a third at the boot station, two thirds at the next, all of it at
    // the tail.
    return i <= kDeck ? 0.0f : Fins * static_cast<float>(i - kDeck) / (kTail - kDeck);
  }

  // The height of the middle: hood, windscreen, roof, rear window and deck.
  float Middle(int i) const {
    const std::array<std::pair<int, float>, 6> points{{{kNose, NoseHeight + 0.015f},
                                                       {kCowl, HoodHeight},
                                                       {kHeader, Height - 0.01f},
                                                       {kRoofEnd, Height - 0.035f},
                                                       {kDeck, DeckHeight + 0.015f},
                                                       {kTail, TailHeight + TailLip}}};
    constexpr std::array bends{0.035f, 0.035f, 0.02f, 0.035f, 0.0f};
    for (size_t k = 0;; ++k) {
      const auto& [from, low] = points[k];
      const auto& [to, high] = points[k + 1];
      if (i > to) continue;
      const float t = (mZ[i] - mZ[from]) / (mZ[to] - mZ[from]);
      // A straight line with a bow that is highest halfway. The pillar station lies there, so it
      // is 0.035 above the mean of HoodHeight and Height - 0.01.
      return low + (high - low) * t + bends[k] * 4 * t * (1 - t);
    }
  }

  Vector3 Top(int i, int across) const {
    // The rows at nose and tail belong to the ends too; taken from End, both patches meet.
    if (i == kNose || i == kTail) return End(kRail, across, i == kNose);
    const Vector3 rail = Side(i, kRail);
    const float share = std::array{1.0f, 0.68f, 0.36f, 0.0f}[across], crown = 1 - share * share;
    // Nose, windscreen and rear window are bent seen from above.
    const float bow =
        std::array{0.0f,   NosePlan * 0.3f,  0.05f, 0.1f, 0.16f, 0.12f, 0.06f, 0.0f, -0.05f, -0.07f, -0.09f,
                   -0.06f, -TailPlan * 0.3f, 0.0f}[i];
    const float dome = i < kCowl && across >= 2 ? HoodBulge : 0.0f;
    // crown is 0 at the rail and 1 in the middle. The second point, at 0.68 of the width, already
    // has 0.54 of the rise.
    return {rail.x * share, rail.y + (Middle(i) - rail.y) * crown + dome, rail.z + bow * crown};
  }

  // How far a line of front or rear stands forward of the bumper.
  float EndLean(int line, bool front) const {
    const float lean = front ? NoseLean : TailLean;
    if (front)
      return -std::array{0.04f, 0.0f, -0.01f, 0.015f + lean * 0.1f, lean * 0.5f, lean * 0.85f, lean}[line];
    return -std::array{0.12f, 0.02f, 0.0f, 0.03f + lean * 0.1f, 0.045f + lean * 0.5f, 0.025f + lean * 0.85f,
                       lean}[line];
  }

  Vector3 End(int line, int across, bool front) const {
    const Vector3 corner = Side(front ? kNose : kTail, line);
    const float share = std::array{1.0f, 0.7f, 0.36f, 0.0f}[across];
    const float forward =
        (front ? NosePlan : -TailPlan) * 0.6f * std::array{0.0f, 0.62f, 0.92f, 1.0f}[across];
    const float inside = 1 - share * share;
    float lift = line < kBelt ? 0.0f : (front ? 0.015f : TailLip) * inside * (line == kRail ? 1.0f : 0.6f);
    // The corners carry the fins; this takes them away again towards the middle, so that only the
    // edges rise.
    if (!front && line >= kBelt) lift -= Fins * inside;
    return {corner.x * share, corner.y + lift, corner.z + forward};
  }

  float mHalf, mAxle, mNose, mTail;
  std::array<float, kStations> mZ{};
};

}  // namespace

// Divide needs all cells and sharp edges in place, and the normals need the final points.
SmoothSurface MakeCarSurface(const CarShape& shape, int steps) {
  SmoothSurface surface;
  Cage(shape).Build(surface);
  surface.Divide(steps);
  surface.MakeNormals();
  return surface;
}
