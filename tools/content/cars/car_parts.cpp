// What is mounted on the body: bumpers, splitter, mirrors, scoop, wing, exhausts.
#include "content/cars/car_work.h"

namespace {

using Corner = Shell::Corner;
using Sections = std::vector<std::vector<Vector3>>;

// The methods read the shape, ask the skin where its surface lies, and hand finished meshes to
// mWork, either painted or in the colour of a swatch. Places are those of the side where x is
// positive. No method here reads what another has added.
class Parts {
 public:
  explicit Parts(CarWork& work) : mWork(work), mSkin(work.Skin), s(work.Shape), mWall(work.Skin.Body.Wall) {}

  void AddAll() {
    if (mWork.Detail == CarDetail::Outline) return;
    if (s.Chrome > 0) AddBumpers();
    if (s.Lip > 0) AddSplitterAndSills();
    if (s.Scooped > 0) AddScoop();
    if (s.Wing != CarWing::None) AddWing();
    FindPlate();
    AddMirror();
    if (s.SidePipes) AddSidePipe();
    AddExhausts();
    if (!mWork.IsFine()) return;
    AddHandles();
    AddBadges();
    if (s.Chrome == 0) AddDiffuserFins();
    if (s.Roof == CarRoof::Open) AddRollHoop();
  }

 private:
  MeshData Block(Vector3 place, Vector3 half, Vector3 degrees, float sharpness) const {
    return Placed(MakeBlock(sharpness, mWork.IsFine() ? 3 : 2), place, degrees, half);
  }
  // The paint of a plain place on the door.
  MeshData Painted(MeshData mesh) const {
    return WithUv(std::move(mesh), mSkin.OnFlank(s.DoorZ() - 0.3f, s.BeltHeight - 0.07f).Uv);
  }

  // A profile of (outwards, up) drawn along the body's wall: at a height, or along its lower edge. It tapers
  // where it ends before the middle of the car.
  MeshData Rail(const std::function<bool(float z)>& isThere, std::optional<float> height,
                const std::vector<Vector2>& profile) const {
    std::vector<HullGrid::Point> path;
    for (int column = 0; column <= mWall.Columns; column += mWork.IsFine() ? 1 : 2) {
      // Climbs until the next point up is at or above the height. Nothing else stops it, so the
      // wall has to reach that high in each column, even where isThere says no.
      int row = 0;
      while (height && mWall.At(column, row + 1).Position.y < *height) ++row;
      HullGrid::Point point = mWall.At(column, row);
      const Vector3 above = mWall.At(column, row + 1).Position;
      // Moves the point up between the two rows: with rows at 0.4 and 0.5, a height of 0.42 lies a
      // share of 0.2 along. The normal stays that of the lower row.
      if (height)
        point.Position = Lerp(point.Position, above, InverseLerp(point.Position.y, above.y, *height));
      if (isThere(point.Position.z)) path.push_back(point);
    }
    if (path.size() < 3) return {};
    Sections sections;
    for (const HullGrid::Point& point : path) {
      // An end away from the middle sinks 0.004 into the wall and shrinks to 0.6 of its height, so
      // that no open cross-section shows. At the middle, where x is about 0, the profile stays
      // whole to meet the other half.
      const bool isEnd = (&point == &path.front() || &point == &path.back()) && point.Position.x > 0.01f;
      const Vector3 out = glm::normalize(point.Normal * Vector3(1, 0, 1));
      std::vector<Vector3>& section = sections.emplace_back();
      for (const Vector2 at : profile)
        section.push_back(point.Position + out * (isEnd ? -0.004f : at.x) +
                          Vector3(0, at.y * (isEnd ? 0.6f : 1), 0));
    }
    MeshData mesh = MakeLoft(sections, false);
    // Normals at the middle lose their x, or a crease would show where the halves meet.
    for (size_t i = 0; i < mesh.Normals.size(); ++i)
      if (mesh.Positions[i].x < 1e-3f) mesh.Normals[i] = glm::normalize(mesh.Normals[i] * Vector3(0, 1, 1));
    return mesh;
  }
  float PastArch() const { return s.Axle() + s.ArchRadius() + 0.04f; }

  void AddBumpers() {
    const float h = s.Chrome / 2;
    const std::vector<Vector2> profile{{-0.02f, -h},       {0.02f, -h},         {0.042f, -h * 0.6f},
                                       {0.055f, h * 0.1f}, {0.052f, h * 0.65f}, {0.036f, h},
                                       {-0.03f, h}};
    for (const bool front : {true, false}) {
      const float height = mSkin.EndHeight(front, 0.42f), end = front ? s.NoseZ() : -s.TailZ();
      // Wraps round the corner for up to 0.5, but stops short of the arch. With an axle at 1.3, an
      // arch of 0.35 and an end at 2.1, the arch wins: 1.72 rather than 1.6.
      const float from = std::max(PastArch() + 0.03f, end - 0.5f);
      mWork.Add(Rail([&](float z) { return (front ? z : -z) > from; }, height, profile), Swatch::Chrome);
      // The guard is 0.04 taller than the bumper each way and sits 0.015 lower, so it shows 0.025
      // above it and 0.055 below.
      const Vector3 guard =
          mSkin.OnEnd(front, s.Width * 0.2f, height).Position + Vector3(0, -0.015f, front ? 0.04f : -0.04f);
      mWork.Add(Block(guard, {0.022f, h + 0.04f, 0.04f}, {}, 0.6f), Swatch::Chrome);
    }
    const auto doors = [&](float z) { return std::abs(z) < s.Axle() - s.ArchRadius() - 0.02f; };
    mWork.Add(Rail(doors, s.RideHeight + 0.03f,
                   {{0, -0.016f}, {0.008f, -0.009f}, {0.008f, 0.009f}, {-0.002f, 0.016f}}),
              Swatch::Chrome);
  }

  void AddSplitterAndSills() {
    const auto blade = [](float reach) {
      return std::vector<Vector2>{
          {reach, -0.024f}, {reach + 0.002f, -0.008f}, {0.008f, 0.006f}, {-0.01f, 0.03f}};
    };
    // An empty height makes the rail follow the lower edge of the wall. The blade starts where the
    // arch ends and reaches further under a tucked nose: a lip of 0.04 and a tuck of 0.06 give
    // 0.07.
    mWork.Add(Rail([&](float z) { return z > PastArch() - 0.04f; }, {}, blade(s.Lip + s.NoseTuck * 0.5f)),
              Swatch::Gloss);
    mWork.Add(Rail([&](float z) { return std::abs(z) < s.Axle() - s.ArchRadius(); }, {}, blade(s.Lip * 0.7f)),
              Swatch::Gloss);
  }

  // It rises out of the bonnet towards its mouth, and wears the bonnet's paint.
  void AddScoop() {
    const float mouth = Lerp(s.NoseZ(), s.CowlZ(), 0.42f), end = s.CowlZ() + 0.2f, half = 0.2f + s.Scooped;
    // Half an outline, from the middle down to a foot below the bonnet. The bonnet's height is
    // taken once, near the middle, so the foot goes a further 0.02 down to stay buried where the
    // bonnet falls away to the side.
    const auto section = [&](float z, float size, float rise) {
      const float base = mSkin.OnTop(0.02f, z).Position.y;
      std::vector<Vector3> points;
      for (const Vector2 at :
           {Vector2(0, 1), {0.4f, 0.98f}, {0.72f, 0.92f}, {0.86f, 0.75f}, {0.94f, 0.3f}, {1.04f, -0.45f}})
        points.emplace_back(at.x * half * size, base + at.y * rise - (at.y < 0 ? 0.02f : 0), z);
      return points;
    };
    const float h = s.Scooped;
    // The first three sections fold the lip: from inside the mouth forward to its edge, then back
    // over the outside. The rest widen and sink until the last lies just under the bonnet, which
    // hides the end.
    MeshData hood =
        MakeLoft({section(mouth - 0.01f, 0.93f, h * 0.78f), section(mouth, 0.97f, h * 0.9f),
                  section(mouth - 0.015f, 1, h), section(Lerp(mouth, end, 0.3f), 1.05f, h * 0.9f),
                  section(Lerp(mouth, end, 0.65f), 1.08f, h * 0.55f), section(end, 1.08f, -0.004f)},
                 false);
    for (size_t i = 0; i < hood.Uv.size(); ++i) {
      hood.Uv[i] = mSkin.TopUv(hood.Positions[i]);
      if (hood.Positions[i].x == 0) hood.Normals[i] = glm::normalize(hood.Normals[i] * Vector3(0, 1, 1));
    }
    mWork.AddPaint(hood);
    // A black wall closes the mouth 0.002 behind the lip's inner edge. It is a little larger than
    // that edge, 0.95 against 0.93 across and 0.85 against 0.78 up, so no gap shows round it.
    const std::vector<Vector3> inside = section(mouth - 0.012f, 0.95f, h * 0.85f);
    const auto under = [&](Vector3 at) { return Vector3(at.x, inside.back().y, at.z); };
    for (size_t i = 1; i < inside.size(); ++i)
      mWork.Add(MakeQuad(inside[i - 1], inside[i], under(inside[i]), under(inside[i - 1]), {0, 0, 1}),
                Swatch::Black);
  }

  // From the middle of the car to its tip. `place` gives the middle of the blade at a share of the way.
  MeshData Blade(const std::function<Vector3(float)>& place, float chord, float degrees) const {
    Sections sections;
    // Shares crowd towards the tip, where the last one has no thickness: between 0.99 and 1 the
    // blade closes to a line, so it needs no cap.
    for (const float along : {0.0f, 0.25f, 0.5f, 0.7f, 0.85f, 0.94f, 0.99f, 1.0f}) {
      std::vector<Vector3>& section = sections.emplace_back();
      // In shares of the chord: x runs forwards and y upwards, with the rear edge turned up. A
      // chord of 0.2 reaches 0.1 before and behind the middle.
      for (const Vector2 at : {Vector2(0.5f, 0),
                               {0.42f, 0.045f},
                               {0.1f, 0.045f},
                               {-0.3f, 0.055f},
                               {-0.49f, 0.1f},
                               {-0.5f, 0.07f},
                               {-0.25f, -0.02f},
                               {0.15f, -0.06f},
                               {0.42f, -0.04f}})
        section.push_back(place(along) +
                          FromEuler({degrees, 0, 0}) * Vector3(0, along < 1 ? at.y : 0, at.x) * chord);
    }
    return MakeLoft(sections, true);
  }

  void AddWing() {
    const float z = s.TailZ() + 0.14f + std::max(0.0f, s.TailLean), half = s.Width * 0.41f;
    const auto deck = [&](float x) {
      return mSkin.OnTop(x, z + s.TailPlan * 0.6f * Squared(x / half)).Position;
    };
    if (s.Wing == CarWing::Spoiler) {
      return mWork.AddPaint(
          Painted(Blade([&](float t) { return deck(t * half) + Vector3(0, 0.022f, -0.06f); }, 0.2f, 24)));
    }
    if (s.Wing == CarWing::Roof) {
      const HullGrid& wall = mSkin.Cabin.Wall;
      const Vector3 middle = wall.At(wall.Columns, wall.Rows - 2).Position,
                    tip = wall.At(mSkin.Cabin.RearCorner, wall.Rows - 2).Position;
      // With t squared the edge leaves the middle level and bends more towards the corner. Halfway
      // out it has made only a quarter of its way in height and depth.
      const auto edge = [&](float t) {
        return Vector3(tip.x * t, Lerp(middle.y, tip.y, t * t), Lerp(middle.z, tip.z, t * t) - 0.07f);
      };
      return mWork.Add(Blade(edge, 0.24f, -4), s.Roof == CarRoof::White ? Swatch::White : Swatch::Gloss);
    }
    const bool isRacing = s.Wing == CarWing::Racing;
    const Vector3 middle = deck(0) + Vector3(0, s.WingHeight, isRacing ? -0.05f : -0.02f);
    const float span = isRacing ? s.Width * 0.45f : half * 0.98f;
    const auto place = [&](float t) {
      return middle + Vector3(t * span, isRacing ? 0 : -0.025f * t * t, 0.06f * t * t);
    };
    const MeshData blade = Blade(place, isRacing ? 0.3f : 0.22f, 8);
    const float share = isRacing ? 0.5f : 0.86f;
    // The stand runs from just below the blade's middle line to 0.03 under the deck, so that
    // neither end leaves a gap.
    const Vector3 head = place(share) - Vector3(0, 0.008f, 0),
                  foot = deck(head.x) + Vector3(0, -0.03f, 0.04f);
    const Vector3 lean(std::atan2(head.z - foot.z, head.y - foot.y) / kDegrees, 0, 0);
    const MeshData stand = Block((head + foot) / 2.0f,
                                 {isRacing ? 0.007f : 0.02f, glm::distance(head, foot) / 2, 0.06f}, lean, 3);
    if (!isRacing) {
      for (const MeshData& part : {blade, stand}) mWork.AddPaint(Painted(part));
      return;
    }
    for (const MeshData& part : {blade, stand}) mWork.Add(part, Swatch::Gloss);
    mWork.AddPaint(Painted(Block(place(1) + Vector3(0, 0.005f, 0), {0.005f, 0.06f, 0.17f}, {6, 0, 0}, 2.5f)));
  }

  void AddMirror() {
    const float z = s.CowlZ() - 0.42f;
    // The foot is the corner of the cabin's lowest row nearest to z, not a point between corners,
    // so it moves with the number of columns. The row must not be empty.
    const std::vector<Vector3> belt = mSkin.Cabin.Wall.Row(0);
    const Vector3 foot =
        *std::ranges::min_element(belt, {}, [&](const Vector3& at) { return std::abs(at.z - z); });
    if (s.Chrome > 0 || s.Roof == CarRoof::Open) {
      const MeshData bullet = MakeLathe(
          {{0, -0.002f}, {0.048f, 0}, {0.046f, 0.02f}, {0.03f, 0.05f}, {0, 0.07f}}, mWork.Segments(16));
      mWork.Add(Facing(bullet, foot + Vector3(0.07f, 0.085f, -0.02f), {0, 0, 1}), Swatch::Chrome);
      return mWork.Add(Block(foot + Vector3(0.045f, 0.03f, 0), {0.008f, 0.05f, 0.016f}, {0, 0, -25}, 0.5f),
                       Swatch::Chrome);
    }
    const Vector3 middle = foot + Vector3(0.14f, 0.085f, 0), turn(0, 18, 5);
    mWork.AddPaint(Painted(Block(middle, {0.09f, 0.046f, 0.048f}, turn, 0.45f)));
    mWork.Add(Block(middle + Vector3(-0.01f, 0, -0.036f), {0.074f, 0.036f, 0.015f}, turn, 0.8f),
              Swatch::Steel);
    mWork.Add(Block(foot + Vector3(0.05f, 0.03f, 0), {0.07f, 0.009f, 0.026f}, {0, 0, 24}, 0.6f),
              Swatch::Gloss);
  }

  void AddHandles() {
    for (int door = 0; door < s.Doors / 2; ++door) {
      const float z = s.DoorZ() - s.DoorLength * (door ? 1.76f : 1.0f) + 0.15f;
      const Corner at = mSkin.OnFlank(z, mSkin.OnTop(s.Width * 0.42f, z).Position.y - s.Shoulder - 0.06f);
      mWork.Add(Block(at.Position - Vector3(0, 0.006f, 0), {0.003f, 0.02f, 0.06f}, {}, 0.6f), Swatch::Black);
      const MeshData handle =
          Block(at.Position + Vector3(0.012f, 0.004f, 0), {0.01f, 0.012f, 0.085f}, {}, 0.7f);
      if (s.Chrome > 0) {
        mWork.Add(handle, Swatch::Chrome);
      } else {
        mWork.AddPaint(Painted(handle));
      }
    }
  }

  void AddBadges() {
    const MeshData badge = MakeLathe({{0.03f, 0}, {0.027f, 0.005f}, {0.02f, 0.004f}, {0, 0.007f}}, 12);
    const Corner at = mSkin.OnTop(0.001f, s.NoseZ() - s.NoseLean - s.NoseRound - 0.03f);
    mWork.Add(Facing(badge, at.Position, at.Normal), Swatch::Chrome);
  }

  void AddExhausts() {
    // Without a chrome bumper the pipe is lifted by its radius, so that its lowest point stays
    // 0.03 above the tail's lower edge. With one, its middle sits 0.01 above that edge.
    const float r = s.ExhaustSize, y = mSkin.EndHeight(false, 0) + (s.Chrome > 0 ? 0.01f : r + 0.03f);
    for (int i = 0; i < s.Exhausts; ++i) {
      const float x = s.ExhaustPlace + static_cast<float>(i) * r * 2.25f;
      const Vector3 tip(x, y, mSkin.OnEnd(false, x, y + r + 0.03f).Position.z + 0.005f);
      // Each tip adds its share to the mean: pipes at 0.3 and 0.39 give 0.345. The sum relies on
      // Exhaust being 0 before, so the parts may be added only once per model.
      mWork.Model.Exhaust += tip / static_cast<float>(s.Exhausts);
      const auto part = [&](const std::vector<Vector2>& line) {
        return Facing(MakeLathe(line, mWork.Segments(16)), tip, {0, 0, -1});
      };
      mWork.Add(part({{r, -0.3f}, {r, -0.004f}, {r * 0.93f, 0.002f}, {r * 0.84f, -0.004f}}), Swatch::Chrome);
      mWork.Add(part({{r * 0.85f, -0.003f}, {0, -0.02f}}), Swatch::Black);
    }
  }

  void AddSidePipe() {
    // Half the length, from the middle of the car to 0.06 before each arch. The pipe faces
    // backwards, so its line starts at the front, and the thick part begins 0.32 behind that.
    const float reach = s.Axle() - s.ArchRadius() - 0.06f, y = s.RideHeight + 0.06f;
    const MeshData pipe = MakeLathe({{0, -reach},
                                     {0.032f, 0.02f - reach},
                                     {0.034f, 0.25f - reach},
                                     {0.052f, 0.32f - reach},
                                     {0.052f, reach - 0.2f},
                                     {0.036f, reach - 0.14f},
                                     {0.036f, reach},
                                     {0, reach - 0.01f}},
                                    mWork.Segments(16));
    mWork.Add(Facing(pipe, {mSkin.OnFlank(0, y).Position.x + 0.05f, y, 0}, {0, 0, -1}), Swatch::Chrome);
  }

  // They stand in an opening that goes on below the tail. Without one they would come out of the paint.
  void AddDiffuserFins() {
    const auto isDiffuser = [](const CarOpening& opening) {
      return std::ranges::any_of(opening.At, [](Vector2 corner) { return corner.y < 0; });
    };
    if (std::ranges::none_of(s.RearOpenings, isDiffuser)) return;
    const float y = mSkin.EndHeight(false, 0);
    for (const float x : {0.09f, 0.27f}) {
      // The range is lopsided because further pipes go outwards. With the first pipe at 0.25 it
      // spans 0.17 to 0.41, so the fin at 0.27 is left out and the one at 0.09 stays.
      if (s.Exhausts > 0 && x > s.ExhaustPlace - 0.08f && x < s.ExhaustPlace + 0.16f) continue;
      const float z = mSkin.OnEnd(false, x, y + 0.06f).Position.z;
      mWork.Add(Block({x, y + 0.02f, z + 0.145f}, {0.005f, 0.055f, 0.15f}, {12, 0, 0}, 3), Swatch::Gloss);
    }
  }

  void AddRollHoop() {
    // The ring's centre lies on the deck, so its lower half is sunk and the rest is an arch about
    // 0.24 high, 0.194 times 1.25.
    const Vector3 foot = mSkin.OnTop(0.33f, s.DeckZ() - 0.02f).Position;
    const MeshData ring = MakeLathe({{0.15f, 0},
                                     {0.156f, -0.016f},
                                     {0.172f, -0.022f},
                                     {0.188f, -0.016f},
                                     {0.194f, 0},
                                     {0.188f, 0.016f},
                                     {0.172f, 0.022f},
                                     {0.156f, 0.016f},
                                     {0.15f, 0}},
                                    24);
    mWork.Add(Placed(ring, foot, {0, 90, 0}, {1, 1.25f, 1}), Swatch::Chrome);
  }

  // In front of whatever lies behind it.
  void FindPlate() {
    const float y = mSkin.EndHeight(false, s.PlateHeight);
    const Vector3 low = mSkin.OnEnd(false, 0.001f, y - 0.07f).Position,
                  high = mSkin.OnEnd(false, 0.001f, y + 0.07f).Position;
    const Vector3 normal = glm::normalize(glm::cross(high - low, Vector3(1, 0, 0))),
                  middle = (low + high) / 2.0f;
    // The two points give a straight line up the tail. Where the surface between them bulges past
    // it, the plate moves out by as much: a bulge of 0.01 puts it 0.026 out, and a hollow leaves
    // it at 0.016.
    const float bulge = std::max(0.0f, glm::dot(mSkin.OnEnd(false, 0.001f, y).Position - middle, normal));
    mWork.Model.Plate = {middle + normal * (bulge + 0.016f), normal};
  }

  CarWork& mWork;
  const CarSkin& mSkin;
  const CarShape& s;
  const HullGrid& mWall;
};

}  // namespace

// The object lives only for this call, since it holds references into the work, whose skin and
// shape must be complete by then.
void AddMountedParts(CarWork& work) {
  Parts(work).AddAll();
}
