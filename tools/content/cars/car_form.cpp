/*
 * Turns a car's measures into two functions on the plan, one for the wall and one for the top,
 * which a hull then samples. BodyForm has to come first, since CabinForm stands the foot of the
 * cabin on the body's top. For the body, the heights of a section are worked out at a place of the
 * plan, then each height is moved to its place in space.
 */
#include "content/cars/car_form.h"

#include <memory>

#include "content/cars/car_maths.h"

namespace {

// A smooth line through a few points, without overshooting.
class Line {
 public:
  // Needs two points or more, no two with the same x, or a slope divides by zero. Their order is
  // free, as they are sorted first.
  Line(std::initializer_list<Vector2> points) : mPoints(points) {
    std::ranges::sort(mPoints, {}, &Vector2::x);
    const auto piece = [&](size_t i) {
      return (mPoints[i + 1].y - mPoints[i].y) / (mPoints[i + 1].x - mPoints[i].x);
    };
    for (size_t i = 0; i < mPoints.size(); ++i) {
      const float before = piece(i ? i - 1 : 0), after = piece(std::min(i, mPoints.size() - 2));
      const bool isEnd = i == 0 || i + 1 == mPoints.size();
      // Where an inner point is a peak or a dip its slope is 0, so that it stays one. Elsewhere
      // the harmonic mean keeps to the flatter side: slopes of 1 and 3 give 1.5, not 2.
      mSlopes.push_back(isEnd                 ? after * 1.4f
                        : before * after <= 0 ? 0
                                              : 2 * before * after / (before + after));
    }
  }

  float operator()(float x) const {
    // Nothing clamps t, so beyond the ends the cubic of the nearest piece runs on.
    size_t i = 1;
    while (i + 1 < mPoints.size() && mPoints[i].x < x) ++i;
    const Vector2 a = mPoints[i - 1], b = mPoints[i];
    const float h = b.x - a.x, t = (x - a.x) / h, t2 = t * t, t3 = t2 * t;
    return a.y * (2 * t3 - 3 * t2 + 1) + mSlopes[i - 1] * h * (t3 - 2 * t2 + t) + b.y * (3 * t2 - 2 * t3) +
           mSlopes[i] * h * (t3 - t2);
  }

 private:
  std::vector<Vector2> mPoints;
  std::vector<float> mSlopes;
};

// Each place of the body has a section from the ground up. Going up it, the flank's profile moves it towards the
// middle, and those of nose and tail move it along the car.
class Body : private CarShape {
 public:
  // The base is copied before the lines are built, so they can already use its measures. The
  // deck's point stays at least 0.3 ahead of the tail, as a line cannot take two points at one z.
  explicit Body(const CarShape& shape)
      : CarShape(shape),
        mEdge{{NoseZ(), NoseHeight},
              {Axle() - 0.04f, OverTheWheel(FenderHeight)},
              {Axle() - 0.95f, BeltHeight},
              {0.1f - Axle(), OverTheWheel(HaunchHeight)},
              {TailZ(), TailHeight}},
        mMiddle{{NoseZ(), NoseHeight + 0.025f},
                {Lerp(NoseZ(), CowlZ(), 0.45f), Lerp(NoseHeight + 0.025f, HoodHeight, 0.68f)},
                {CowlZ(), HoodHeight},
                {std::max(DeckZ(), TailZ() + 0.3f), DeckHeight},
                {TailZ(), TailHeight + 0.03f}},
        mHalf{{NoseZ(), Width * 0.455f},
              {Axle(), Width * 0.49f},
              {0.05f, Width * 0.49f - Waist},
              {-Axle(), Width * 0.495f},
              {TailZ(), Width * 0.455f}} {}

  // Gives 21 points whatever the plan, because a hull has the same number of rows in all its
  // columns. Rows crowd around sill, bumper and shoulder to keep the bends there narrow.
  std::vector<Vector3> Wall(Vector2 plan) const {
    const Section at = SectionAt(plan);
    std::vector<Vector3> wall;
    float last = at.Bottom;
    const auto upTo = [&](float y, int rows) {
      for (int i = 1; i <= rows; ++i) wall.push_back(Place(at, Lerp(last, y, Share(i, rows))));
      last = y;
    };
    const float fine = 0.014f * at.Scale;
    upTo(at.Bottom, 1);
    upTo(at.Sill - fine, 2);
    upTo(at.Sill + fine, 2);
    upTo(at.Bumper - fine * 1.5f, 4);
    upTo(at.Bumper + fine * 1.5f, 2);
    upTo(at.Shoulder - fine * 3, 4);
    upTo(at.Shoulder - fine * 1.2f, 1);
    upTo(at.Shoulder - fine * 0.4f, 1);
    upTo(at.Shoulder + fine * 0.4f, 1);
    upTo(at.Shoulder + fine * 1.2f, 1);
    // The rest of the way to the edge is left for the hull to round. With a Crease of 0 the wall
    // goes on for a tenth of that way, with 1 for four tenths, which leaves a tighter curve.
    upTo(Lerp(last, at.Edge, Lerp(0.1f, 0.4f, Crease)), 2);
    return wall;
  }

  Vector3 Top(Vector2 plan) const {
    const Section at = SectionAt(plan);
    return Place(at, at.Edge);
  }

 private:
  struct Section {
    Vector2 Plan;
    float Front, Rear;                           // how much it follows nose and tail
    float Z;                                     // before their profiles move it
    float Bottom, Sill, Bumper, Shoulder, Edge;  // heights of its lines
    float Scale;                                 // below 1 where it is low
  };

  float OverTheWheel(float height) const { return std::max(height, WheelRadius + ArchRadius() + 0.065f); }

  Section SectionAt(Vector2 plan) const {
    Section at{.Plan = plan};
    // 1 at the nose and 0 from FrontOverhang + 0.6 behind it. Being squared, it dies out without a
    // kink. Rear does the same from the tail to 0.6 ahead of the rear axle.
    at.Front = Squared(std::max(0.0f, 1 - (NoseZ() - plan.y) / (FrontOverhang + 0.6f)));
    at.Rear = Squared(std::max(0.0f, 1 - (plan.y - TailZ()) / (0.6f - Axle() - TailZ())));
    at.Z = plan.y + Squared(plan.x) * 0.7f * (at.Rear * TailPlan - at.Front * NosePlan);
    at.Edge = TopHeight(std::abs(plan.x), plan.y);
    at.Bottom = RideHeight + NoseRise * Ease(Axle() - 0.3f, NoseZ() + 0.2f, plan.y) +
                TailRise * Ease(0.5f - Axle(), TailZ() - 0.2f, plan.y);
    // The lines of the flank run on where fins and bulges rise above them.
    const float plain = std::min(at.Edge, mEdge(plan.y) + 0.03f * (1 - Squared(plan.x)));
    // A flank 0.34 high gives 0.5, and its details shrink by half. Place divides by this, so the
    // line must lie above Bottom.
    at.Scale = std::min(1.0f, (plain - at.Bottom) / 0.68f);
    at.Shoulder = plain - Shoulder * at.Scale;
    at.Sill = Lerp(at.Bottom, at.Shoulder, 0.15f + 0.15f * Ease(Axle(), -Axle(), plan.y));
    at.Bumper = Lerp(at.Bottom, at.Shoulder, 0.57f);
    return at;
  }

  float TopHeight(float across, float z) const {
    constexpr float kCrown = 0.04f;
    const float edge = mEdge(z), fromTail = z - TailZ();
    // In the middle the crown cancels out and leaves mMiddle; at the flank only mEdge remains.
    // Ease runs backwards here, from 0 at 0.9 to 1 at 0.35.
    float height =
        edge + kCrown * (1 - across * across) + (mMiddle(z) - edge - kCrown) * Ease(0.9f, 0.35f, across);
    // A bulge with creases that run together towards the nose.
    const float along = (NoseZ() - z) / (NoseZ() - CowlZ()), crease = Lerp(0.3f, 0.46f, along);
    height += HoodBulge * Ease(crease + 0.1f, crease - 0.06f, across) * Ease(0, 0.55f, along) *
              Ease(1.6f, 1.1f, along);
    height += TailLip * Squared(std::max(0.0f, 1 - fromTail / 0.3f)) * (1 - 0.6f * Squared(across * across));
    // The fade aims at 0.3 behind the tail, so fins are still rising when they reach it, at about
    // 0.95 of their height.
    return height + Fins * Ease(0.62f, 0.94f, across) * Ease(1.9f, -0.3f, fromTail);
  }

  // Lean acts above the bumper's line, tuck in the lower half, and the shelf sets back what is
  // above the bumper. The inset gets the z that results, since it measures how far the wheels are.
  // In the middle of the car x stays 0, so that the halves meet.
  Vector3 Place(const Section& at, float y) const {
    const float up = (y - at.Bottom) / (at.Edge - at.Bottom), overBumper = y - at.Bumper;
    const float upper = Squared(std::max(0.0f, overBumper) / (at.Edge - at.Bumper));
    const float lower = Squared(std::max(0.0f, 1 - up / 0.5f)),
                shelf = Ease(-0.02f, 0.02f, overBumper / at.Scale);
    const float nose = NoseLean * upper + NoseTuck * lower + 0.012f * Crease * shelf;
    const float tail = TailLean * upper + TailTuck * lower + 0.04f * Crease * shelf * (1 - 0.7f * upper);
    const float z = at.Z - at.Front * nose + at.Rear * tail;
    return {at.Plan.x * (mHalf(at.Plan.y) - FlankInset(at, y, z)), y, z};
  }

  float FlankInset(const Section& at, float y, float z) const {
    const float down = std::max(0.0f, at.Shoulder - y) / (at.Shoulder - at.Bottom), over = y - at.Shoulder;
    // Widest 0.3 of the way down from the shoulder. At full Scale this takes away 0.012 at the
    // shoulder and 0.064 at the bottom.
    const float barrel = 0.13f * Squared(down - 0.3f) * at.Scale;
    const float undercut = 0.005f * Crease * Crease * std::exp(-Squared((over + 0.035f) / 0.03f));
    const float doors = Ease(Axle() - 0.3f, Axle() - 1.0f, z) * Ease(0.25f - Axle(), 0.75f - Axle(), z);
    const float overSill = Above(y - at.Sill, 0.012f), underSill = Above(at.Sill - y, 0.012f);
    // Deepest around the sill and gone 0.8 of the way up to the shoulder. Below the sill it is
    // taken back, and at the bottom the flank stands out by about 0.3 of Hollow.
    const float hollow = Hollow * doors *
                         (Squared(std::max(0.0f, 1 - overSill / (at.Shoulder - at.Sill) * 1.25f)) -
                          1.3f * underSill / (at.Sill - at.Bottom));
    const float shoulder = 0.55f * Above(over, Lerp(0.07f, 0.005f, Crease)) / (1 + std::max(0.0f, over) * 3);
    // Around the wheels the flank swells, and stands more upright.
    const float fromArch = std::hypot(std::abs(z) - Axle(), y - WheelRadius) - ArchRadius();
    // At most 1.44, so that 1 - 0.6 * near stays above 0 and the swelling never turns the other
    // insets round.
    const float near = Squared(Clamp(1 - fromArch / 0.3f, 0.0f, 1.2f));
    return (barrel + undercut + hollow) * (1 - 0.6f * near) + shoulder -
           (z > 0 ? FrontFlare : RearFlare) * near;
  }

  Line mEdge, mMiddle, mHalf;
};

// The plan is that of the roof. The wall leans out from there to where it stands on the body.
class Cabin : private CarShape {
 public:
  Cabin(const CarShape& shape, const HullForm& body) : CarShape(shape), mBodyTop(body.Top) {}

  float RoofFront() const { return Axle() - ScreenTop + 0.06f; }
  float RoofRear() const { return Axle() - RoofEnd - 0.06f; }

  std::vector<Vector3> Wall(Vector2 plan) const {
    constexpr int kRows = 8;
    const Vector3 foot = Foot(plan), head = Top(plan);
    // The wall stops short of the roof to leave room for the rounded edge: by 0.16 of the way if
    // upright, by 0.23 at a run of 0.55.
    const float run = std::abs(head.z - foot.z), end = 1 - Lerp(0.16f, 0.3f, run / 1.1f);
    const Vector3 belly(0.022f * plan.x,
                        std::min(0.03f * run + 0.022f * run * run, 0.17f * (head.y - foot.y)), 0);
    std::vector<Vector3> wall;
    for (int i = 0; i <= kRows; ++i) {
      const float t = end * Share(i, kRows);
      // The belly is 0 at the foot, which therefore stays on the body, and full at half the way
      // up.
      wall.push_back(Lerp(foot, head, t) + belly * (4 * t * (1 - t)));
    }
    return wall;
  }

  Vector3 Top(Vector2 plan) const {
    const float along = Along(plan), across = Squared(plan.x);
    constexpr float kPeak = 0.6f;
    // Both curves are flat at kPeak, so they join there without a corner.
    const float drop = along > kPeak ? 0.025f * Squared((along - kPeak) / (1 - kPeak))
                                     : RoofDrop * Squared(1 - along / kPeak);
    return {plan.x * Width / 2 * RoofWidth * (1 - 0.07f * Squared(1 - along)), Height - drop - 0.05f * across,
            plan.y + across * LerpUnclamped(0.05f, -0.09f, along)};
  }

 private:
  float Along(Vector2 plan) const { return (plan.y - RoofRear()) / (RoofFront() - RoofRear()); }

  // A little sunk, so that no gap opens where the body's triangles are coarse.
  Vector3 Foot(Vector2 plan) const {
    const float along = Along(plan), hips = Tail == CarTail::Boot ? 0.12f : 0.03f;
    const float across = plan.x * (0.965f - hips * Squared(1 - along) - 0.03f * Squared(along * along));
    const float z = Lerp(DeckZ(), CowlZ() + 0.1f, along) + Squared(plan.x) * Lerp(hips, -0.17f, along);
    return mBodyTop({across, z}) - Vector3(0, 0.018f, 0);
  }

  std::function<Vector3(Vector2)> mBodyTop;
};

// Each function holds a share of the shaper, which so lives until the last copy of either is gone.
// The cabin relies on this when it keeps the body's Top.
template <class Shaper>
HullForm Bent(HullForm form, std::shared_ptr<Shaper> shaper) {
  form.Wall = [shaper](Vector2 plan) { return shaper->Wall(plan); };
  form.Top = [shaper](Vector2 plan) { return shaper->Top(plan); };
  return form;
}

}  // namespace

// With fins the rounded edge reaches in by only 0.03, so that it takes little off them. Without,
// it narrows from 0.13 to 0.05 as Crease goes from 0 to 1.
HullForm BodyForm(const CarShape& shape) {
  return Bent({.Half = shape.Width / 2,
               .Front = shape.NoseZ(),
               .Rear = shape.TailZ(),
               .FrontRadius = 0.06f + shape.NosePlan * 0.6f,
               .RearRadius = 0.06f + shape.TailPlan * 0.7f,
               .SideRound = shape.Fins > 0 ? 0.03f : Lerp(0.13f, 0.05f, shape.Crease),
               .FrontRound = shape.NoseRound,
               .RearRound = shape.TailRound},
              std::make_shared<Body>(shape));
}

// The cabin is made before its form, which needs the length of its roof. The rounded ends take at
// most 0.28 and 0.34 of that, so they cannot meet: a roof of 0.5 keeps at least 0.19 between them.
HullForm CabinForm(const CarShape& shape, const HullForm& body) {
  const auto cabin = std::make_shared<Cabin>(shape, body);
  const float length = cabin->RoofFront() - cabin->RoofRear();
  const float rearRun = shape.GlassEnd - shape.RoofEnd;
  return Bent({.Half = shape.Width / 2 * shape.RoofWidth,
               .Front = cabin->RoofFront(),
               .Rear = cabin->RoofRear(),
               .FrontRadius = std::min(0.06f, length * 0.06f),
               .RearRadius = std::min(0.1f, length * 0.1f),
               .SideRound = 0.09f,
               .FrontRound = std::min(0.2f, length * 0.28f),
               .RearRound = std::min(0.06f + rearRun * 0.22f, length * 0.34f),
               .Across = 8,
               .Along = 20},
              cabin);
}
