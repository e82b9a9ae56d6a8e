// Builds a city from its plan (city_plan.h). content/city/Bay.json becomes
//
//   mesh    Bay/Ground    one flat piece, with
//   texture Bay/Ground    the light that lies on land and water; alpha is above a half on land
//   mesh    Bay/Slice0... streets, buildings and lamps, as three parts for the shaders in shaders/Map
//   texture Bay/Windows
#include <array>

#include "content/kind.h"
#include "content/mesh_making.h"
#include "content/places/city_plan.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/draw/mesh.h"
#include "engine/draw/pictures/image.h"

namespace {

// AddFace hands these to CloseFace as the part of the mesh, so another order would renumber the
// parts that are written.
enum CityPart : size_t { kStreets, kBuildings, kLamps };
using Corners = std::array<Vector2, 4>;  // clockwise

constexpr float kPixelsPerUnit = 48;
constexpr int kWindowsAcross = 32;
// The size of a lamp is stored in alpha as a share of kLargestLamp: 0.075 becomes 0.15.
constexpr float kWindowSize = 0.03f, kLargestLamp = 0.5f;
constexpr Vector3 kUp{0, 1, 0}, kEarth{0.05f, 0.06f, 0.1f}, kSea{0.02f, 0.06f, 0.13f};

Vector3 At(Vector2 place, float height = 0) {
  return {place.x, height, place.y};
}

// Across leads from corner 0 to corner 3, along from corner 0 to corner 1. The sides needn't be
// parallel, so this works on bent blocks too.
Vector2 Within(const Corners& corners, float across, float along) {
  return Lerp(Lerp(corners[0], corners[3], across), Lerp(corners[1], corners[2], across), along);
}

// Gives the corners in the same order as it takes them, so that parts can be taken of parts: a lot
// of a block, a plot of a lot, the top of a tower.
Corners PartOf(const Corners& corners, Vector2 from, Vector2 to) {
  return {Within(corners, from.x, from.y), Within(corners, from.x, to.y), Within(corners, to.x, to.y),
          Within(corners, to.x, from.y)};
}

// Distances are negative inside a region. The start of 1 is also the answer for an empty list and
// for places farther off than that.
float Nearest(const std::vector<CityRegion>& regions, Vector2 place) {
  float nearest = 1;
  for (const CityRegion& region : regions) nearest = std::min(nearest, region.Distance(place));
  return nearest;
}

// The constructor does the building: it fills the slices with faces and, along the way, gathers
// the lamps' light in mLight and mMirrored. Ground, GroundPicture and Slices only read afterwards.
// The plan is kept by reference and must outlive the builder.
class CityBuilder {
 public:
  explicit CityBuilder(const CityPlan& plan)
      : mPlan(plan),
        mCity(plan.Joined()),
        mSlices(static_cast<size_t>(plan.Slices)),
        mSize((plan.To - plan.From) * kPixelsPerUnit),
        mLight(static_cast<size_t>(mSize.x * mSize.y), Vector3(0)),
        mMirrored(mLight) {
    // All of these draw from the one mRandom. Another order, or one more draw anywhere, changes
    // the look of what is built after it.
    for (const CityQuarter& quarter : mCity.Quarters) AddQuarter(quarter);
    // Alpha 0 leaves runways without traffic.
    for (const CityRegion& runway : mCity.Runways)
      AddRibbon(runway.Line, runway.Width, Colour(Vector4(runway.Colour, 0)));
    for (const CityRegion& road : mCity.Roads) AddRoad(road);
    for (const CityLamps& lamps : mCity.Lamps) AddLamps(lamps);
  }

  const std::vector<MeshData>& Slices() const { return mSlices; }

  MeshData Ground() const {
    MeshData mesh;
    constexpr int kRows = 12;  // the haze is worked out at the corners
    // The last row counts too: 12 strips need 13 rows of two corners. Row 1 closes the strip of
    // corners 0, 2, 3 and 1, clockwise from above.
    for (uint32_t row = 0; row <= kRows; ++row) {
      for (const float across : {0.0f, 1.0f}) {
        mesh.Uv.emplace_back(across, static_cast<float>(row) / kRows);
        mesh.Positions.push_back(At(mPlan.From + (mPlan.To - mPlan.From) * mesh.Uv.back()));
      }
      if (row > 0) mesh.AddQuad(2 * row - 2, 2 * row, 2 * row + 1, 2 * row - 1);
    }
    return mesh;
  }

  Image GroundPicture() const {
    Image image(mSize.x, mSize.y);
    for (int y = 0; y < mSize.y; ++y)
      for (int x = 0; x < mSize.x; ++x) {
        const Vector2 place = mPlan.From + (Vector2(x, y) + 0.5f) / kPixelsPerUnit;
        const size_t index = static_cast<size_t>(y * mSize.x + x);
        // Above 0 on land, below on water; the colours, the light and alpha below all hang on it.
        const float inland = Inland(place);
        Vector3 earth = kEarth;
        // Woods tint the earth more strongly the deeper a place lies in them: 0.1 inside their
        // edge, the share is 0.3.
        for (const CityQuarter& quarter : mCity.Quarters)
          if (quarter.Filling == CityFilling::Trees)
            earth = Lerp(earth, quarter.Area.Colour, -quarter.Area.Distance(place) * 3);
        // The share is a half on the edge and full 1/60 of a unit inside it, less than a pixel,
        // which just smooths the outline.
        for (const CityRegion& ground : mCity.Grounds)
          earth = Lerp(earth, ground.Colour, 0.5f - ground.Distance(place) * 30);
        // Mottles the earth by up to 16 percent either way, so that it isn't one flat colour.
        earth *= 1 + 0.16f * std::sin(place.x * 5 + 3 * std::sin(place.y * 4)) *
                         std::sin(place.y * 7 + 2 * std::sin(place.x * 3));
        // The shallows fade with the distance from the shore and end about 0.45 out.
        const Vector3 shallows = Vector3(0.01f, 0.06f, 0.08f) * Clamp01(1 + inland * 2.2f);
        // Water shows just 0.3 of the pools of light but adds the streaks of the lamps, which land
        // leaves out. The division keeps the streaks from growing without bound where many
        // overlap.
        const Vector3 light =
            inland > 0 ? mLight[index]
                       : mLight[index] * 0.3f + mMirrored[index] / (1.0f + mMirrored[index] * 1.2f);
        // Light is squeezed to below 1 before it is added: 1 gives 0.5 and 3 gives 0.75, so
        // crowded lamps keep some of their colour.
        const Vector3 colour = (inland > 0 ? earth : kSea + shallows) + light / (1.0f + light);
        // Alpha is 0.5 at the shore and reaches 0 or 1 at 0.125 to either side of it.
        image.Set(x, y, Colour(Vector4(colour, Clamp01(0.5f + inland * 4))));
      }
    return image;
  }

 private:
  float Inland(Vector2 place) const {
    // Land counts only outside the water that lies in it: 0.2 inside the land but 0.1 from a lake
    // gives 0.1, and in the lake the result is negative.
    return std::min(-Nearest(mCity.Land, place), Nearest(mCity.Water, place));
  }
  // How far it is to the next thing that no house may touch.
  float Room(Vector2 place) const {
    // Negative on such a thing. Shores keep an extra strip of 0.03 free.
    return std::min({Inland(place) - 0.03f, Nearest(mCity.Grounds, place), Nearest(mCity.Roads, place),
                     Nearest(mCity.Runways, place)});
  }
  bool Owns(const CityQuarter& quarter, Vector2 place) const {
    // Where quarters overlap, the first in the list has the place, so that nothing is built there
    // twice. Addresses are compared: the quarter must be the one in mCity, not a copy.
    const auto first = std::ranges::find_if(mCity.Quarters,
                                            [&](const CityQuarter& q) { return q.Area.Distance(place) < 0; });
    return first != mCity.Quarters.end() && &*first == &quarter;
  }

  // ---- Pieces of the meshes

  struct Corner {
    Vector3 Place;
    Vector2 Uv{0}, Uv2{0};
  };
  void AddFace(CityPart part, std::initializer_list<Corner> corners, Colour colour, Vector3 normal = kUp) {
    // The first corner alone chooses the slice, so a face is never split and may reach into the
    // next one. With 5 slices, a share of 0.39 gives 1.95 and so slice 1. The clamp takes in faces
    // that begin beyond the plan's ends.
    const float share = InverseLerp(mPlan.From.x, mPlan.To.x, corners.begin()->Place.x);
    MeshData& mesh = mSlices[static_cast<size_t>(
        Clamp(TruncateToInt(share * static_cast<float>(mPlan.Slices)), 0, mPlan.Slices - 1))];
    // Uv2 and Colours get one entry for each corner added, to stay in step with the mesh's other
    // lists.
    for (const Corner& corner : corners) {
      AddCorner(mesh, corner.Place, normal, corner.Uv);
      mesh.Uv2.push_back(corner.Uv2);
      mesh.Colours.push_back(colour);
    }
    CloseFace(mesh, corners.size(), part);
  }

  // Takes the corners clockwise as seen from outside; the other way round, the normal would point
  // inwards. It comes from the diagonals, so it also holds for a quad whose last two corners
  // coincide, as in AddGable.
  void AddSlope(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Colour colour) {
    AddFace(kBuildings, {{a}, {b}, {c}, {d}}, colour, glm::normalize(glm::cross(c - a, d - b)));
  }

  // Uv counts windows, and Uv2.x says how brightly they shine. What faces north is never seen.
  void AddWalls(const Corners& corners, float from, float to, Colour colour, float windows) {
    // A random start in the picture of windows, so that buildings don't all show the same ones
    // lit.
    const Vector2 start = Vector2(mRandom.Range(0, kWindowsAcross), mRandom.Range(0, kWindowsAcross));
    for (size_t i = 0; i < 4; ++i) {
      const Vector2 right = corners[i], left = corners[(i + 1) % 4];
      // Corners run clockwise, so this points out of the building. Walls within about 41 degrees
      // of north are left out by the next line.
      const Vector3 normal = glm::normalize(glm::cross(kUp, At(left - right))) * -1.0f;
      if (normal.z > 0.75f) continue;
      // Whole windows, and at least one each way, so that none is cut at a wall's edge: a wall 0.3
      // long and 0.1 high gets 10 by 3.
      const Vector2 count =
          glm::max(glm::round(Vector2(glm::distance(left, right), to - from) / kWindowSize), 1.0f);
      const auto corner = [&](Vector2 place, float across, float up) {
        return Corner{At(place, Lerp(from, to, up)),
                      (start + count * Vector2(across, up)) / float{kWindowsAcross},
                      {windows, 0}};
      };
      AddFace(kBuildings, {corner(left, 0, 0), corner(left, 0, 1), corner(right, 1, 1), corner(right, 1, 0)},
              colour, normal);
    }
  }

  // Has no underside, as boxes stand on the ground or on a roof.
  void AddBox(const Corners& c, float from, float to, Colour colour, float windows) {
    AddWalls(c, from, to, colour, windows);
    AddSlope(At(c[0], to), At(c[1], to), At(c[2], to), At(c[3], to), colour);
  }

  void AddGable(Corners c, float from, float height, Colour colour) {
    // Makes the side from corner 0 to corner 1 a short one, since the ridge runs from there to the
    // opposite side and should follow the length of the house.
    if (glm::distance(c[0], c[1]) > glm::distance(c[1], c[2])) std::rotate(c.begin(), c.begin() + 1, c.end());
    const Vector3 ridge[] = {At(Within(c, 0.06f, 0.5f), from + height),
                             At(Within(c, 0.94f, 0.5f), from + height)};
    // The end of the ridge that belongs to each corner. Corners 0 and 1 share one, as do 2 and 3,
    // so two of the four slopes shrink to triangles.
    constexpr size_t kRidgeEnd[] = {0, 0, 1, 1};
    for (size_t i = 0, next = 1; i < 4; ++i, next = (i + 1) % 4)
      AddSlope(At(c[i], from), At(c[next], from), ridge[kRidgeEnd[next]], ridge[kRidgeEnd[i]], colour);
  }

  void AddTree(Vector2 place, float radius) {
    const Colour colour(Vector4(Vector3(0.2f, 0.56f, 0.32f) * mRandom.Range(0.6f, 1.25f), 0));
    const float turn = mRandom.Range(0.0f, 6.0f);
    // A corner of the five-sided crown, with out and up as multiples of the radius. The angle
    // falls as i grows, which gives the clockwise order that AddSlope needs.
    const auto rim = [&](int i, float out, float up) {
      const float angle = turn - static_cast<float>(i) * 2 * kPi / 5;
      return At(place + Vector2(std::cos(angle), std::sin(angle)) * (radius * out), radius * up);
    };
    for (int i = 0; i < 5; ++i)
      AddSlope(rim(i, 1, 0.3f), rim(i + 1, 1, 0.3f), rim(i + 1, 0.55f, 1.4f), rim(i, 0.55f, 1.4f), colour);
    AddFace(kBuildings,
            {{rim(0, 0.55f, 1.4f)},
             {rim(1, 0.55f, 1.4f)},
             {rim(2, 0.55f, 1.4f)},
             {rim(3, 0.55f, 1.4f)},
             {rim(4, 0.55f, 1.4f)}},
            colour);
  }

  // Uv is the way along it, and -1 to 1 across. Alpha is how much traffic there is.
  void AddRibbon(const std::vector<Vector2>& line, float width, Colour colour) {
    // The way at a point is taken from its neighbours on both sides, so the pieces that meet there
    // share their corners and leave no gap in a bend.
    const auto side = [&](size_t i) {
      const Vector2 way = glm::normalize(line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]);
      return Vector2(-way.y, way.x) * (width / 2);
    };
    // Starts anywhere, so that ribbons don't all count from 0, and then runs on from piece to
    // piece: from 12, pieces of 2 and 3 cover 12 to 14 and 14 to 17.
    float way = mRandom.Range(0.0f, 40.0f);
    for (size_t i = 0; i + 1 < line.size(); ++i) {
      const float before = std::exchange(way, way + glm::distance(line[i], line[i + 1]));
      AddFace(kStreets,
              {{At(line[i] - side(i)), {before, -1}},
               {At(line[i] + side(i)), {before, 1}},
               {At(line[i + 1] + side(i + 1)), {way, 1}},
               {At(line[i + 1] - side(i + 1)), {way, -1}}},
              colour);
    }
  }

  // ---- Light

  void Shine(std::vector<Vector3>& onto, Vector2 place, Vector2 reach, Vector3 light) const {
    // From units of the plan to pixels. The reach can differ in x and y, which makes an oval.
    const Vector2 middle = (place - mPlan.From) * kPixelsPerUnit, radius = reach * kPixelsPerUnit;
    // At 2.5 times the radius just 0.002 of the light is left, so the rest is skipped. For a light
    // far outside the picture low exceeds high and the loops do nothing.
    const glm::ivec2 low = glm::max(glm::ivec2(middle - radius * 2.5f), 0),
                     high = glm::min(glm::ivec2(middle + radius * 2.5f), mSize - 1);
    for (int y = low.y; y <= high.y; ++y)
      for (int x = low.x; x <= high.x; ++x) {
        const Vector2 off = (Vector2(x, y) + 0.5f - middle) / radius;
        onto[static_cast<size_t>(y * mSize.x + x)] += light * std::exp(-glm::dot(off, off));
      }
  }

  // The water draws a lamp out towards the viewer. Uv2.x is when it blinks, from 1; 0 for never.
  void AddLamp(Vector3 at, Vector3 light, float size, float pool, float blink = 0) {
    const Vector2 place(at.x, at.z), when(blink, 0);
    // The four corners lie in one place and differ only in Uv, so the face has no extent until the
    // shader spreads it by the size in alpha.
    AddFace(kLamps, {{at, {-1, -1}, when}, {at, {-1, 1}, when}, {at, {1, 1}, when}, {at, {1, -1}, when}},
            Colour(Vector4(light, size / kLargestLamp)));
    if (pool > 0) Shine(mLight, place, Vector2(pool), light * 0.13f);
    // The streak is narrow, long and moved south, the farther the higher the lamp hangs. A size of
    // 0.075 gives a half width of about 0.02 and 0.3 of the light.
    Shine(mMirrored, place - Vector2(0, 0.2f + at.y), {0.012f + size * 0.1f, 0.2f}, light * (size * 4));
  }

  template <class Point, class Action>
  static void Every(float step, const std::vector<Point>& line, const Action& action) {
    // A single point gets one call, with a made-up direction, and the loop below then has no
    // pieces to walk.
    if (line.size() == 1) action(line[0], Point(1));
    float way = 0;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
      const float length = glm::distance(line[i], line[i + 1]);
      // What is left of a step carries over to the next piece: steps of 0.2 on two pieces of 0.5
      // fall at 0, 0.2 and 0.4, then at 0.1, 0.3 and 0.5. The small allowance keeps rounding from
      // losing the last one. The step must be above 0, or this never ends.
      for (; way <= length + 1e-4f; way += step)
        action(Lerp(line[i], line[i + 1], way / length), (line[i + 1] - line[i]) / length);
      way -= length;
    }
  }

  void AddLamps(const CityLamps& lamps) {
    std::vector<Vector3> line = lamps.Radius > 0 ? std::vector<Vector3>() : lamps.Line;
    // With a radius, the first point is the middle of an upright circle, such as a wheel, which is
    // walked like any other line.
    for (float angle = 0; lamps.Radius > 0 && angle < 6.3f; angle += 0.1f)
      line.push_back(lamps.Line.at(0) + Vector3(std::cos(angle), std::sin(angle), 0) * lamps.Radius);
    // Starts at 1 or more because 0 means never. Each lamp blinks a little after the one before,
    // so the blinking runs along the line.
    float when = 1 + mRandom.Value();
    Every(lamps.Every, line, [&](Vector3 at, Vector3) {
      AddLamp(at, lamps.Light, lamps.Size, lamps.Pool, lamps.Blinks ? when += 0.07f : 0);
    });
  }

  void AddRoad(const CityRegion& road) {
    AddRibbon(road.Line, road.Width, Colour(Vector4(road.Colour, 1)));
    Every(0.2f, road.Line, [&](Vector2 place, Vector2 way) {
      // One lamp on each edge of the road: at a width of 0.2 they stand 0.1 from its middle.
      for (const float side : {-0.5f, 0.5f})
        AddLamp(At(place + Vector2(-way.y, way.x) * (side * road.Width), 0.04f), road.Colour, 0.075f, 0.13f);
    });
  }

  // ---- Quarters

  void AddQuarter(const CityQuarter& quarter) {
    const Vector2 middle = (quarter.Area.Low + quarter.Area.High) / 2.0f;
    const Vector2 east(std::cos(quarter.Turn * kDegrees), std::sin(quarter.Turn * kDegrees));
    // Bends the grid by waves that depend on the place alone, so blocks that share a crossing get
    // the same corner and stay joined.
    const auto crossing = [&](int x, int y) {
      const Vector2 place = middle + east * (static_cast<float>(x) * quarter.Block.x) +
                            Vector2(-east.y, east.x) * (static_cast<float>(y) * quarter.Block.y);
      return place +
             Vector2(std::sin(place.y * 1.7f + place.x * 0.6f), std::sin(place.x * 1.3f)) * quarter.Bend;
    };
    // Measured to the corner of the quarter's bounds, so the grid covers it however it is turned.
    // A distance of 2 and blocks of 0.5 give 5 to each side. What falls outside is dropped later
    // by Owns.
    const glm::ivec2 reach(glm::distance(middle, quarter.Area.High) / quarter.Block + 1.0f);
    for (int y = -reach.y; y <= reach.y; ++y)
      for (int x = -reach.x; x <= reach.x; ++x) {
        const Corners block{crossing(x, y), crossing(x, y + 1), crossing(x + 1, y + 1), crossing(x + 1, y)};
        // Just two sides of each block, as the other two are drawn by its neighbours. Every third
        // street one way and every fourth the other is a main one.
        AddStreet(quarter, block[0], block[1], x % 3 == 0);
        AddStreet(quarter, block[0], block[3], y % 4 == 0);
        // Slightly over half a street, as a share of the block: a street of 0.1 takes 0.055 from
        // each side of a block that is 1 wide.
        const Vector2 kerb = quarter.Street * 0.55f / quarter.Block;
        AddBlock(quarter, PartOf(block, kerb, 1.0f - kerb));
      }
  }

  void AddStreet(const CityQuarter& quarter, Vector2 from, Vector2 to, bool isMain) {
    const Vector2 middle = (from + to) / 2.0f;
    if (quarter.Street == 0 || !Owns(quarter, middle)) return;
    // One bad point of the three drops the whole piece, so streets end before the shore rather
    // than running into the water.
    for (const Vector2 place : {from, middle, to})
      if (Inland(place) < 0.02f || Nearest(mCity.Grounds, place) < -0.05f) return;
    const float brightness = isMain ? 0.9f : mRandom.Range(0.35f, 0.65f);
    AddRibbon({from, to}, quarter.Street, Colour(Vector4(quarter.Light * brightness, isMain ? 0.5f : 0.15f)));
    // None at the far end, where the next piece sets its own first lamp.
    for (const float share : {0.0f, 0.5f})
      AddLamp(At(Lerp(from, to, share), 0.035f), quarter.Light * brightness, 0.06f, 0.12f);
  }

  void AddBlock(const CityQuarter& quarter, const Corners& block) {
    for (float y = 0; y < quarter.Lots.y; ++y)
      for (float x = 0; x < quarter.Lots.x; ++x) {
        const Corners lot = PartOf(block, Vector2(x, y) / quarter.Lots, Vector2(x + 1, y + 1) / quarter.Lots);
        const Vector2 middle = Within(lot, 0.5f, 0.5f);
        // The middle decides which quarter owns the lot, so lots on a border aren't built on
        // twice.
        if (!Owns(quarter, middle) || Room(middle) < 0.03f) continue;
        // Corners may stand slightly too close, by 0.015; a stricter test would leave bare strips
        // along roads.
        const bool fits = std::ranges::all_of(lot, [&](Vector2 corner) { return Room(corner) > -0.015f; });
        const bool isGap = mRandom.Value() < quarter.Gaps;
        if (quarter.Filling == CityFilling::Trees) {
          if (!isGap)
            AddTree(Within(lot, mRandom.Value(), mRandom.Value()),
                    mRandom.Range(quarter.Height.x, quarter.Height.y));
        } else if (fits && !isGap) {
          // Lots without a building get a tree among houses and towers, but stay empty among
          // containers and glasshouses.
          AddBuilding(quarter, lot);
        } else if (quarter.Filling == CityFilling::Houses || quarter.Filling == CityFilling::Blocks) {
          AddTree(middle, mRandom.Range(0.035f, 0.05f));
        }
      }
  }

  void AddBuilding(const CityQuarter& quarter, const Corners& lot) {
    static constexpr Vector3 kContainers[] = {{0.9f, 0.25f, 0.15f},
                                              {0.15f, 0.45f, 0.9f},
                                              {0.95f, 0.6f, 0.12f},
                                              {0.2f, 0.65f, 0.5f},
                                              {0.8f, 0.8f, 0.85f}};
    const Vector2 middle = Within(lot, 0.5f, 0.5f);
    // Drawn anew at each call, so a building stands off by 5 to 18 percent, differently on each
    // side.
    const auto margin = [&] { return Vector2(mRandom.Range(0.05f, 0.18f), mRandom.Range(0.05f, 0.18f)); };
    const Corners plot = PartOf(lot, margin(), 1.0f - margin()),
                  tight = PartOf(lot, Vector2(0.1f), Vector2(0.9f));
    const float fromPeak = glm::distance(middle, Vector2(quarter.Peak)), luck = mRandom.Value();
    // Squaring the luck makes low buildings common: 0.5 goes just a quarter of the way to the
    // greatest height. Peak.z is what the peak adds: 2 makes buildings there three times as high,
    // and about 1.7 times one unit away.
    const float height = Lerp(quarter.Height.x, quarter.Height.y, luck * luck) *
                         (1 + quarter.Peak.z * std::exp(-fromPeak * fromPeak));
    // One random brightness for all channels, then a shift that raises red as it lowers blue, or
    // the reverse, for warmer and cooler walls.
    const Vector3 shade =
        Vector3(mRandom.Range(0.65f, 1.15f)) + Vector3(1, 0, -1) * mRandom.Range(-0.1f, 0.1f);
    const Colour wall(Vector4(quarter.Wall * shade, 0));
    switch (quarter.Filling) {
      case CityFilling::Containers:
        return AddBox(tight, 0, height, Colour(Vector4(kContainers[mRandom.Range(0, 5)], 0.1f)), 0);
      case CityFilling::Glasshouses:
        AddWalls(tight, 0, height, wall.WithAlpha(0.25f), 0.8f);
        Shine(mLight, middle, Vector2(0.16f), quarter.Light * 0.25f);
        return AddGable(tight, height, 0.05f, wall.WithAlpha(mRandom.Range(0.25f, 0.5f)));
      case CityFilling::Blocks:
        return AddTower(quarter, plot, height, wall);
      default:
        AddWalls(plot, 0, height, wall, quarter.Filling == CityFilling::Houses ? 0.9f : 0.3f);
        return AddGable(plot, height, 0.035f, wall * 0.9f);
    }
  }

  // The highest step back, and have a lit crown and a warning light.
  void AddTower(const CityQuarter& quarter, const Corners& plot, float height, Colour wall) {
    AddBox(plot, 0, height, wall, mRandom.Range(0.55f, 1.0f));
    // Lower ones just get a small box on the roof and end here.
    if (height < 0.36f)
      return AddBox(PartOf(plot, {0.2f, 0.4f}, {0.55f, 0.8f}), height, height + 0.018f, wall * 1.3f, 0);
    const Corners top = PartOf(plot, Vector2(0.2f), Vector2(0.8f));
    AddBox(top, height, height * 1.2f, wall, 1);
    AddWalls(PartOf(plot, Vector2(-0.02f), Vector2(1.02f)), height - 0.014f, height,
             Colour(Vector4(quarter.Light, 0.9f)), 0);
    // A pool of 0 leaves the ground dark, but the lamp is still mirrored in water.
    AddLamp(At(Within(plot, 0.5f, 0.5f), height * 1.2f + 0.03f), {1, 0.15f, 0.1f}, 0.07f, 0,
            1 + mRandom.Value());
  }

  // Fields are initialised in this order: mSize must come before mLight, which takes its length
  // from it, and mLight before mMirrored, which copies it while it is still black.
  const CityPlan& mPlan;
  const CityDistrict mCity;
  std::vector<MeshData> mSlices;
  glm::ivec2 mSize;  // of the ground's picture
  std::vector<Vector3> mLight, mMirrored;
  // A fixed seed, so that building the same plan again doesn't reshuffle the city.
  Random mRandom{1};
};

Image MakeWindows() {
  constexpr int kCell = 8;
  Image image(kWindowsAcross * kCell, kWindowsAcross * kCell, Colours::Black);
  // Its own generator, so the windows don't depend on how much the city has drawn.
  Random random(1);
  for (int window = 0; window < kWindowsAcross * kWindowsAcross; ++window) {
    // About half of the windows stay dark. Of the others, nearly three in four are warm and the
    // rest bluish.
    if (random.Value() < 0.48f) continue;
    const Colour light = (random.Value() < 0.72f ? Colour{1, 0.8f, 0.45f} : Colour{0.7f, 0.88f, 1}) *
                         random.Range(0.45f, 1.0f);
    // Lights 5 by 5 of the cell's 8 by 8 pixels; the black frame keeps neighbours apart. Window 33
    // is the second of the second row, so its cell begins at 8, 8.
    for (int y = 2; y < kCell - 1; ++y)
      for (int x = 1; x < kCell - 2; ++x)
        image.Set(window % kWindowsAcross * kCell + x, window / kWindowsAcross * kCell + y,
                  light.WithAlpha(1));
  }
  return image;
}

class CityKind : public Kind {
 public:
  std::string Name() const override { return "city"; }
  Strings Sources() const override { return {"city/*.json"}; }
  Strings Code() const override { return {"tools/content/places/city.cpp"}; }

  void Make(Item& item) override {
    CityPlan plan;
    ReadAs(item.Json(), plan, item.Problems());
    item.StopIfFaulty();
    // The builder sizes its lists and pictures by these and clamps to the last slice, so it can't
    // work with none or with an empty ground.
    if (plan.Slices < 1 || plan.To.x <= plan.From.x || plan.To.y <= plan.From.y)
      throw Mistake{item.Path(), 0, "a city needs a ground, and a slice at least"};
    const CityBuilder city(plan);
    WriteMesh(item, "Ground", city.Ground());
    for (size_t i = 0; i < city.Slices().size(); ++i)
      WriteMesh(item, Format("Slice{0}", i), city.Slices()[i]);
    WritePicture(item, "Ground", city.GroundPicture(), "{}");
    // It has to repeat, as the walls' Uv runs past 1 when a random start is followed by many
    // windows.
    WritePicture(item, "Windows", MakeWindows(), R"({"wrap":"Repeat","filter":"Mipmaps"})");
  }

 private:
  static void WriteMesh(Item& item, const std::string& name, const MeshData& mesh) {
    item.Write("meshes/" + item.Name() + "/" + name + ".mesh", mesh.ToBytes());
    item.Define("mesh", item.Name() + "/" + name);
  }
  static void WritePicture(Item& item, const std::string& name, const Image& image, const char* settings) {
    item.Write("textures/" + item.Name() + "/" + name + ".pixels", image.Pack());
    item.Write("textures/" + item.Name() + "/" + name + ".json", settings);
    item.Define("texture", item.Name() + "/" + name);
  }
};
const AddKind<CityKind> kCity;

}  // namespace
