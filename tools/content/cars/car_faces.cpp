// Grilles, vents and lamps: the openings that car_faces.json lists.
#include "content/cars/car_work.h"

namespace {

using Corner = Shell::Corner;

// The alpha of a lamp's colour is how much it shines.
struct LampColours {
  Colour Light, Bowl, Housing;
};
constexpr LampColours kHead{{0.95f, 0.97f, 1, 0.85f}, {0.7f, 0.72f, 0.75f, 0.08f}, {0.1f, 0.105f, 0.115f, 0}};
constexpr LampColours kTail{
    {1, 0.07f, 0.04f, 0.62f}, {0.62f, 0.02f, 0.02f, 0.36f}, {0.26f, 0.015f, 0.02f, 0.25f}};
constexpr Colour kAmber{1, 0.5f, 0.06f, 0.3f};

// One side from which the body is looked at, flat and in metres.
struct Side {
  enum { Front, Rear, Flank, Bonnet } Which;
  CarSkin::View Flatten;                  // z is below 0 for what belongs to other sides
  std::function<Vector2(Vector2)> Scale;  // from the shares of car_faces.json
};

Side EndSide(const CarSkin& skin, bool front) {
  const CarShape& shape = skin.Shape;
  const float half = shape.Width / 2, end = front ? shape.NoseZ() : shape.TailZ();
  // The view reaches to 5 cm past the axle, but at most 0.95 m: with an end at 2.1 and an axle at
  // 1.3 it is 0.85. Beyond it Flatten's z is negative and nothing is cut.
  const float reach = std::min(0.95f, std::abs(end) - shape.Axle() + 0.05f);
  // Towards the corners the measure goes on around them.
  return {front ? Side::Front : Side::Rear,
          [=](const Vector3& p) {
            // A place at the full half width and 0.2 m behind the end is moved outwards by 0.2 *
            // 0.45 = 0.09 m, so an outline can go on along the flank. Near the middle nothing is
            // moved.
            const float behind = (end - p.z) * (front ? 1 : -1);
            return Vector3(p.x + behind * 0.45f * Ease(0.55f, 1.0f, p.x / half), p.y, reach - behind);
          },
          [=, &skin](Vector2 at) { return Vector2(at.x * half, skin.EndHeight(front, at.y)); }};
}

class Opening {
 public:
  Opening(CarWork& work, const Side& side, const CarOpening& opening)
      : mWork(work), mSide(side), mOpening(opening), mLamp(side.Which == Side::Front ? kHead : kTail) {
    std::vector<Vector2> at = opening.At;
    // Two places are opposite corners of a rectangle: (0.2, 0.3) and (0.6, 0.5) become (0.2, 0.3),
    // (0.6, 0.3), (0.6, 0.5), (0.2, 0.5).
    if (at.size() == 2) at = {at[0], {at[1].x, at[0].y}, at[1], {at[0].x, at[1].y}};
    for (const Vector2 share : at) {
      const Vector2 place = mCorners.emplace_back(side.Scale(share));
      mMiddle += place / static_cast<float>(at.size());
      mLow = glm::min(mLow, place);
      mHigh = glm::max(mHigh, place);
    }
    for (size_t i = 0; i < mCorners.size(); ++i)
      mWidth = std::min(mWidth, glm::distance(mCorners[i], mCorners[(i + 1) % mCorners.size()]));
  }

  void Make() {
    // A round lamp sits on the body and needs no hole, so it leaves before the cut.
    if (mOpening.Look == CarFilling::Round) return AddRoundLamp();
    Shell::Edges rim;
    // The hole is gone from the body from here on, so each way through the rest has to fill it.
    Shell::Piece hole = Cut(mWork.Body, 0, &rim);
    if (mWork.Detail == CarDetail::Outline)
      return mWork.AddLamp(mWork.Sunk(hole, 0),
                           mOpening.Look > CarFilling::Black ? mLamp.Light : Colours::Clear);
    // The order of CarFilling matters: what comes before Black is a grille, what comes after it a
    // lamp.
    if (mOpening.Look < CarFilling::Black) return AddGrille(rim, hole);
    if (mOpening.Look > CarFilling::Black) return AddLamp(rim, hole);
    // Round lamps look straight ahead, and a panel close behind a sloping nose would cut into them. Around the corner
    // it is as close as elsewhere.
    const float depth = mSide.Which == Side::Front ? 0.04f : 0.012f;
    Frame(rim, depth);
    // The panel is deepest where the body faces forwards. At the front a normal with z 0.5 gives
    // 0.026 m, and one that points sideways 0.012. For other sides both ends of the range are
    // 0.012.
    const auto inwards = [=](const Corner& at) { return at.Normal * -Lerp(0.012f, depth, at.Normal.z); };
    mWork.Add(FacingTheRoad(mWork.Surface.Draw(hole, inwards)), Swatch::Gloss);
  }

 private:
  // Negative further inside than the margin.
  Shell::Field Inside(float margin) const {
    return [=, this](const Corner& at) {
      const Vector3 flat = mSide.Flatten(at.Position);
      return flat.z < 0 ? 1 : FromOutline(Vector2(flat)) + margin;
    };
  }
  // Signed distance to the outline, negative inside. It is the greatest distance from any side's
  // line, which fits only outlines without inward bends.
  float FromOutline(Vector2 place) const {
    const Vector2 outside = glm::max(mLow - place, place - mHigh);
    // Far from the opening's box the rough distance will do.
    if (std::max(outside.x, outside.y) > 0.3f) return std::max(outside.x, outside.y);
    const float radius = std::min(mOpening.Corner, (mHigh.y - mLow.y) * 0.48f);
    float farthest = -1, second = -1;
    for (size_t i = 0; i < mCorners.size(); ++i) {
      const Vector2 from = mCorners[i], to = mCorners[(i + 1) % mCorners.size()];
      if (from.x == 0 && to.x == 0) continue;  // the other half goes on there
      const Vector2 across = glm::normalize(Vector2(to.y - from.y, from.x - to.x));
      // The sign is chosen so that the middle lies on the negative side, whichever way round the
      // corners are listed.
      const float distance = glm::dot(place - from, across) * (glm::dot(mMiddle - from, across) < 0 ? 1 : -1);
      // Keeps the two greatest distances, between which RoundMax rounds the corner. It must run
      // before farthest changes: -0.3, -0.1, -0.2 end as -0.1 and -0.2.
      second = std::max(second, std::min(farthest, distance));
      farthest = std::max(farthest, distance);
    }
    return RoundMax(farthest, second, radius);
  }

  // Takes out what lies further inside than the margin.
  Shell::Piece Cut(Shell::Piece& from, float margin, Shell::Edges* rim = nullptr) const {
    return mWork.Cut(from, Inside(margin), rim, mWidth - 2 * margin);
  }

  // The part of a piece between two places along x (0) or y (1) of the view.
  Shell::Piece Band(Shell::Piece piece, int axis, float from, float to) const {
    // The piece comes by value, so the caller's own stays whole. The first cut keeps what lies
    // beyond from, the second what lies before to.
    const auto along = [=, this](const Corner& at) { return mSide.Flatten(at.Position)[axis]; };
    piece = mWork.Surface.Cut(piece, [&](const Corner& at) { return from - along(at); });
    return mWork.Surface.Cut(piece, [&](const Corner& at) { return along(at) - to; });
  }

  // The paint rolls into the opening, or a chrome bead runs around it; then its dark side goes down.
  void Frame(const Shell::Edges& rim, float depth) const {
    const Shell& surface = mWork.Surface;
    if (mOpening.Chrome && !mWork.IsFine()) {
      mWork.Add(surface.Mould(rim, {{-0.005f, 0.001f}, {0.003f, 0.008f}, {0.012f, -0.008f}}), Swatch::Chrome);
    } else if (mOpening.Chrome) {
      mWork.Add(
          surface.Mould(
              rim, {{-0.006f, 0}, {-0.002f, 0.007f}, {0.005f, 0.009f}, {0.011f, 0.003f}, {0.012f, -0.008f}}),
          Swatch::Chrome);
    } else if (mWork.IsFine()) {
      mWork.AddPaint(surface.Mould(rim, {{0, 0}, {0.003f, -0.0005f}, {0.008f, -0.004f}, {0.011f, -0.009f}}));
    }
    // The dark side starts about where the bead or the rolled paint ends, or at the rim itself if
    // there is neither. It goes 4 mm deeper than the panel, so that no gap shows behind it.
    const Vector2 top = mOpening.Chrome || mWork.IsFine() ? Vector2(0.011f, -0.008f) : Vector2(0);
    mWork.Add(surface.Mould(rim, {top, {0.012f, -depth - 0.004f}}), Swatch::Black);
  }

  // Large triangles would draw the horizon as mountains. Facing down a little, they mirror the dark road. Those on
  // bonnets face the sky anyway.
  MeshData FacingTheRoad(MeshData mesh) const {
    if (!mWork.IsFine() && mSide.Which != Side::Bonnet)
      for (Vector3& normal : mesh.Normals)
        normal = glm::normalize(Vector3(normal.x, std::min(normal.y, -0.25f), normal.z));
    return mesh;
  }

  void AddGrille(const Shell::Edges& rim, const Shell::Piece& hole) const {
    const CarFilling look = mOpening.Look;
    // A narrow slit is never deeper than it is high.
    const float depth = std::min(mSide.Which == Side::Bonnet ? 0.02f : 0.055f, mHigh.y - mLow.y);
    Frame(rim, depth);
    if (look == CarFilling::Mesh || !mWork.IsFine()) return AddPicturedGrille(hole, depth);
    mWork.Add(mWork.Sunk(hole, depth), Swatch::Black);
    const Swatch metal = mOpening.Chrome ? Swatch::Chrome : Swatch::Dark;
    const float sunk = std::min(0.02f, depth * 0.5f);
    // Bars get only level rods, Slats only upright ones, and Crate gets both. The upright ones lie
    // 2 mm deeper, so that where they cross the fronts don't share one plane.
    if (look != CarFilling::Slats) AddBars(hole, 1, look == CarFilling::Crate ? 0.05f : 0.036f, sunk, metal);
    if (look != CarFilling::Bars)
      AddBars(hole, 0, look == CarFilling::Crate ? 0.07f : 0.042f, sunk + 0.002f, metal);
  }

  void AddPicturedGrille(const Shell::Piece& hole, float depth) const {
    MeshData mesh = FacingTheRoad(mWork.Sunk(hole, depth));
    const float row = mOpening.Look == CarFilling::Crate ? 0.0f : static_cast<float>(mOpening.Look);
    for (size_t i = 0; i < mesh.Uv.size(); ++i) {
      // Measured from the opening's low x and from its middle height, so the picture is centred
      // upwards and starts at one side.
      const Vector2 place =
          Vector2(mSide.Flatten(mesh.Positions[i])) - Vector2(mLow.x, (mLow.y + mHigh.y) / 2);
      const float height = std::max(0.3f, mHigh.y - mLow.y + 0.04f);
      // Each row of the picture is a quarter of its height, and the limit of 0.49 keeps a grille
      // out of its neighbours. In row 0, a place 0.06 m above the middle of an opening 0.2 m high
      // gives 0.375 + 0.25 * 0.06 / 0.3 = 0.425.
      mesh.Uv[i] = {Clamp01(place.x / 1.2f), 0.375f + 0.25f * (row + Clamp(place.y / height, -0.49f, 0.49f))};
    }
    mWork.Model.Details.Add(mesh);
  }

  void AddBars(const Shell::Piece& hole, int axis, float step, float sunk, Swatch metal) const {
    const int count = std::max(2, RoundToInt((mHigh[axis] - mLow[axis]) / step));
    // Bars stand between equal gaps and not on the outline: a height of 0.2 with a step of 0.05
    // gives a count of 4 and bars at 0.05, 0.1 and 0.15. An opening that starts at 0 also gets one
    // there, which for upright bars is the car's middle.
    for (int i = mLow[axis] == 0 ? 0 : 1; i < count; ++i) {
      const float middle = Lerp(mLow[axis], mHigh[axis], Share(i, count));
      Shell::Piece all = hole;
      Shell::Edges line;
      // The cut serves only to find the line along which the bar runs. It works on a fresh copy,
      // so the hole remains whole for the next bar.
      mWork.Surface.Cut(
          all, [&](const Corner& at) { return mSide.Flatten(at.Position)[axis] - middle; }, &line);
      mWork.Add(mWork.Surface.Mould(line, {{-0.006f, -sunk - 0.02f},
                                           {-0.004f, -sunk - 0.003f},
                                           {0, -sunk},
                                           {0.004f, -sunk - 0.003f},
                                           {0.006f, -sunk - 0.02f}}),
                metal);
    }
  }

  void AddLamp(const Shell::Edges& rim, Shell::Piece& hole) const {
    const CarFilling look = mOpening.Look;
    // Few triangles follow the body only roughly, and a housing close behind what is lit would come through.
    const float depth = look == CarFilling::Eyes ? 0.028f : mWork.IsFine() ? 0.01f : 0.014f;
    if (mOpening.Chrome) {
      Frame(rim, depth);
    } else {
      mWork.Add(mWork.Surface.Mould(rim, {{0, 0}, {0.006f, -depth - 0.002f}}), Swatch::Black);
    }
    // Glass and housing are made from the whole hole, before the lit part is taken out of it.
    if (mWork.IsFine()) mWork.AddGlass(mWork.Sunk(hole, 0.001f), 0);
    // Leaves before NoteLamp, so an amber lamp gets no glare.
    if (look == CarFilling::Amber) return mWork.AddLamp(mWork.Sunk(hole, depth), kAmber);
    NoteLamp(mMiddle);
    mWork.AddLamp(mWork.Sunk(hole, depth), mLamp.Housing);
    // A fifth of the height in low lamps: at 0.05 m high the margin is 0.01, and a chrome bead
    // adds 6 mm for what it covers.
    const float margin = std::min(0.014f, (mHigh.y - mLow.y) * 0.2f) + (mOpening.Chrome ? 0.006f : 0);
    Shell::Piece lit = Cut(hole, margin);
    if (look == CarFilling::Blocks) return AddBlocks(lit);
    if (look != CarFilling::Blade) {
      // Taking the middle out leaves a line of light along the outline, 14 mm wide for Ring and 9
      // for the rest. Only Ring fills the middle; elsewhere the housing shows through. A Blade
      // stays lit all over.
      const Shell::Piece middle = Cut(lit, margin + (look == CarFilling::Ring ? 0.014f : 0.009f));
      if (look == CarFilling::Ring) mWork.AddLamp(mWork.Sunk(middle, 0.009f), mLamp.Bowl * 0.7f);
    }
    if (look == CarFilling::Eyes) AddEyes(lit);
    mWork.AddLamp(mWork.Sunk(lit, 0.006f), mLamp.Light);
  }

  void AddBlocks(const Shell::Piece& lit) const {
    const float step = (mHigh.x - mLow.x) / static_cast<float>(mOpening.Count),
                gap = std::min(0.012f, step * 0.14f);
    // Three blocks in 0.3 m have a step of 0.1 and a gap of min(0.012, 0.014) on both sides, so
    // each is 0.076 wide.
    for (int i = 0; i < mOpening.Count; ++i) {
      const float from = mLow.x + step * static_cast<float>(i);
      Shell::Piece block = Band(lit, 0, from + gap, from + step - gap);
      mWork.AddLamp(mWork.Sunk(block, 0.007f), mLamp.Light);
      if (!mWork.IsFine()) continue;
      // The bowl lies 3 mm in front of the light, which therefore needs no hole and shows around
      // it as a border.
      block = Band(block, 0, from + gap + 0.011f, from + step - gap - 0.011f);
      mWork.AddLamp(mWork.Sunk(mWork.Surface.Cut(block, Inside(0.028f)), 0.004f), mLamp.Bowl);
    }
  }

  // Lenses in bowls along the middle of the lamp. Of the line of light around them, a hook is left.
  void AddEyes(Shell::Piece& line) const {
    const auto middleAt = [&](float x) {
      Vector2 best(x, mLow.y);
      // Looks in steps of 2 mm for the height that is deepest inside the outline at this x.
      for (float y = mLow.y; y < mHigh.y; y += 0.002f)
        if (FromOutline({x, y}) < FromOutline(best)) best.y = y;
      return best;
    };
    const Vector2 inner = middleAt(Lerp(mLow.x, mHigh.x, 0.3f)),
                  outer = middleAt(Lerp(mLow.x, mHigh.x, 0.7f));
    // Takes away what lies above the line through inner and outer, which goes on beyond both. The
    // caller's piece is changed, and AddLamp lights what is left of it.
    mWork.Surface.Cut(line, [&](const Corner& at) {
      const Vector2 place(mSide.Flatten(at.Position));
      return LerpUnclamped(inner.y, outer.y, (place.x - inner.x) / (outer.x - inner.x)) - place.y;
    });
    for (int i = 0; i < mOpening.Count; ++i) {
      const Vector2 place =
          middleAt(Lerp(mLow.x, mHigh.x,
                        0.16f + 0.62f * (static_cast<float>(i) + 0.5f) / static_cast<float>(mOpening.Count)));
      const std::optional<Corner> at = mWork.Skin.Hit(mSide.Flatten, place);
      if (!at) continue;
      // Four fifths of the room up to the outline, so 0.04 m gives a radius of 0.032, kept between
      // 18 and 42 mm.
      const float r = Clamp(-FromOutline(place) * 0.8f, 0.018f, 0.042f);
      // The lens sits 18 mm under the surface and is turned from the body's normal towards
      // straight ahead.
      const Vector3 middle = at->Position - at->Normal * 0.018f, way = at->Normal + Ahead() * 0.5f;
      const int segments = mWork.Segments(16);
      mWork.AddLamp(
          Facing(MakeLathe({{r, -0.02f}, {r, 0.004f}, {r * 0.85f, 0.007f}, {r * 0.66f, 0}}, segments), middle,
                 way),
          mLamp.Bowl);
      mWork.AddLamp(
          Facing(MakeLathe({{r * 0.66f, 0}, {r * 0.4f, 0.007f}, {0, 0.01f}}, segments), middle, way),
          mLamp.Light * 0.8f);
    }
  }

  // It looks straight ahead. Where the body slopes away behind it, a painted pod fills the gap.
  void AddRoundLamp() const {
    const Corner at = mWork.Skin.OnEnd(mSide.Which == Side::Front, mMiddle.x, mMiddle.y);
    // The slope is the tangent of the angle between the body's normal and straight ahead: a normal
    // of (0, 0.6, 0.8) gives 0.75. The least divisor of 0.3 keeps it finite where the body faces
    // sideways.
    const float r = mOpening.Size,
                slope = glm::length(Vector2(at.Normal)) / std::max(0.3f, std::abs(at.Normal.z));
    // The steeper the body, the further the lamp moves out, or its edge would sink in. With a
    // radius of 0.09 and a slope of 0.75 it is 0.047 m with chrome and 0.008 without.
    const Vector3 middle = at.Position + Ahead() * (mOpening.Chrome ? std::min(r * slope * 0.7f, 0.08f)
                                                                    : r * slope * 0.3f - 0.012f);
    const auto part = [&](const std::vector<Vector2>& line) {
      return Facing(MakeLathe(line, mWork.Segments(24)), middle, Ahead());
    };
    // The pod's back end reaches further in as the slope grows, to stay inside a body that falls
    // away. Here that slope of 0.75 gives 0.1 + 0.169 m.
    const MeshData pod =
        part({{r * 0.7f, -0.1f - r * slope * 2.5f}, {r * 1.14f, -0.05f - r * slope * 0.6f}, {r * 1.14f, 0}});
    if (mOpening.Chrome) {
      // The whole pod takes the paint's place from the one point where the lamp sits.
      mWork.AddPaint(WithUv(pod, at.Uv));
    } else {
      mWork.Add(pod, Swatch::Black);
    }
    mWork.Add(part({{r * 1.15f, -0.002f}, {r * 1.13f, 0.012f}, {r * 1.05f, 0.018f}, {r * 0.96f, 0.012f}}),
              mOpening.Chrome || mWork.Shape.Chrome > 0 ? Swatch::Chrome : Swatch::Dark);
    if (mSide.Which == Side::Front) {
      mWork.AddLamp(part({{r * 0.97f, 0.012f}, {r * 0.8f, 0.006f}, {r * 0.42f, 0.002f}}),
                    {0.66f, 0.66f, 0.64f, 0.2f});
      mWork.AddLamp(part({{r * 0.42f, 0.002f}, {r * 0.25f, 0.012f}, {0, 0.016f}}), {1, 0.95f, 0.82f, 0.9f});
    } else {
      mWork.AddLamp(part({{r * 0.97f, 0.012f}, {r * 0.62f, 0.016f}}), mLamp.Light);
      mWork.AddLamp(part({{r * 0.62f, 0.016f}, {r * 0.5f, 0.008f}, {0, 0.014f}}), mLamp.Housing);
    }
    if (mWork.IsFine())
      mWork.AddGlass(part({{r, 0.014f}, {r * 0.7f, 0.025f}, {r * 0.35f, 0.031f}, {0, 0.033f}}), 0);
    NoteLamp(middle + Ahead() * 0.04f);
  }

  Vector3 Ahead() const { return {0, 0, mSide.Which == Side::Front ? 1 : -1}; }

  // The first lamp of an end gets its glare.
  void NoteLamp(Vector3 place) const {
    Vector3& lamp = mSide.Which == Side::Front ? mWork.Model.HeadLamp : mWork.Model.TailLamp;
    // A place of 0 means that none was noted yet, so the order of the openings decides which lamp
    // counts.
    if (lamp == Vector3(0)) lamp = place;
  }
  void NoteLamp(Vector2 middle) const {
    // A lamp that starts in the car's middle spans both halves, so its glare goes three quarters
    // of the way out: at 0.6 for one that ends at 0.8.
    const Vector2 place(mLow.x == 0 ? mHigh.x * 0.75f : middle.x, middle.y);
    if (const auto at = mWork.Skin.Hit(mSide.Flatten, place)) NoteLamp(at->Position + at->Normal * 0.02f);
  }

  CarWork& mWork;
  // Side and opening are only referred to and have to outlive this object; CutFaces makes and uses
  // it within one statement.
  const Side& mSide;
  const CarOpening& mOpening;
  const LampColours& mLamp;
  std::vector<Vector2> mCorners;
  Vector2 mMiddle{0}, mLow{1e9f}, mHigh{-1e9f};
  float mWidth = 1;  // of its shortest side
};

}  // namespace

void CutFaces(CarWork& work) {
  const CarShape& s = work.Shape;
  // Shares run backwards from the front axle and up from the ground: half of a wheelbase of 2.6 is
  // 1.3 m behind the axle. Only what is further out than 0.36 of the car's width belongs to the
  // flank.
  const Side flank{Side::Flank,
                   [&](const Vector3& p) { return Vector3(s.Axle() - p.z, p.y, p.x - s.Width * 0.36f); },
                   [&](Vector2 at) { return at * Vector2(s.Wheelbase, s.BeltHeight); }};
  const Side bonnet{
      Side::Bonnet,
      [&](const Vector3& p) { return Vector3(p.x, s.NoseZ() - p.z, p.y - s.NoseHeight + 0.05f); },
      [&](Vector2 at) { return at * Vector2(s.Width / 2, s.NoseZ() - s.CowlZ()); }};
  const auto cut = [&](const Side& side, const std::vector<CarOpening>& openings) {
    for (const CarOpening& opening : openings) Opening(work, side, opening).Make();
  };
  // Each opening is cut from the body that the earlier ones have left, so where two overlap the
  // first one gets the place.
  cut(EndSide(work.Skin, true), s.FrontOpenings);
  cut(EndSide(work.Skin, false), s.RearOpenings);
  cut(flank, s.FlankOpenings);
  cut(bonnet, s.BonnetOpenings);
}
