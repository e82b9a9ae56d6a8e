// The cabin: windows between its pillars, and what is seen through them.
#include "content/cars/car_work.h"

#include <map>
#include <set>

namespace {

using Corner = Shell::Corner;
constexpr Colour kLining{0.1f, 0.1f, 0.105f}, kDashboard{0.15f, 0.15f, 0.16f};

// Where places of the cabin's wall lie between its pillars, in metres.
class Pillars {
 public:
  // The rail lies kRoundRows / 2 rows below the count of rows, and the foot is row 0. The four
  // paths are read once here because the window fields ask for distances at corner after corner.
  // The hull is kept by reference and has to outlive this object.
  explicit Pillars(const Hull& cabin)
      : mCabin(cabin),
        mRailRow(cabin.Wall.Rows - Hull::kRoundRows / 2),
        mFront(cabin.Wall.Column(cabin.FrontCorner)),
        mRear(cabin.Wall.Column(cabin.RearCorner)),
        mRail(cabin.Wall.Row(mRailRow)),
        mFoot(cabin.Wall.Row(0)) {}

  // Metres from the front pillar's line, positive behind it. The size comes from the corner's
  // position, the sign from its column in the grid, so a field such as 0.036 - BehindFront drops
  // below 0 only from 36 mm behind the line on.
  float BehindFront(const Corner& at) const {
    return Signed(mFront, at, at.Place.x > static_cast<float>(mCabin.FrontCorner));
  }
  float BehindRear(const Corner& at) const {
    return Signed(mRear, at, at.Place.x > static_cast<float>(mCabin.RearCorner));
  }
  float BelowRail(const Corner& at) const {
    return Signed(mRail, at, at.Place.y < static_cast<float>(mRailRow));
  }
  // Without a sign, since the foot is row 0 and the wall has no row beneath it.
  float AboveFoot(const Corner& at) const { return DistanceToPath(mFoot, at.Position); }

 private:
  static float Signed(const std::vector<Vector3>& path, const Corner& at, bool isPositive) {
    return DistanceToPath(path, at.Position) * (isPositive ? 1 : -1);
  }

  const Hull& mCabin;
  int mRailRow;
  std::vector<Vector3> mFront, mRear, mRail, mFoot;
};

// Glass in its frame. Answers the pane, which is still to be drawn.
Shell::Piece CutWindow(CarWork& work, const Shell::Field& outline) {
  Shell::Edges rim;
  // Cut takes out what has a field below 0, so the cabin loses the pane and AddRoof later covers
  // only what the windows leave. Corners of other patches answer 1 and stay where they are.
  const Shell::Piece pane = work.Cut(
      work.Cabin, [&](const Corner& at) { return at.Patch == CarSkin::kCabin ? outline(at) : 1; }, &rim);
  // The first number of a profile goes across the rim into the opening, the second out of the
  // surface. The black strip begins at the very point where the trim ends, so that no gap shows
  // between them.
  if (work.IsFine()) {
    work.Add(work.Surface.Mould(rim, {{-0.005f, 0}, {0.002f, 0.003f}, {0.009f, 0.001f}}), work.Trim());
    work.Add(work.Surface.Mould(rim, {{0.009f, 0.001f}, {0.018f, -0.003f}}), Swatch::Black);
  } else if (work.Detail == CarDetail::Coarse) {
    work.Add(work.Surface.Mould(rim, {{-0.004f, 0.002f}, {0.012f, 0.001f}}), work.Trim());
  }
  return pane;
}

void AddSideWindow(CarWork& work, const Pillars& pillars) {
  const CarShape& s = work.Shape;
  // The greatest of the distances decides, so a corner is glass only if it passes them all: 36 mm
  // behind the front pillar, 32 mm below the rail, 60 mm ahead of the rear pillar, 34 mm above the
  // foot and ahead of the slanted end.
  Shell::Piece pane = CutWindow(work, [&](const Corner& at) {
    const Vector3& p = at.Position;
    // The window ends on a line that leans with its height. Dividing by the hypotenuse turns a
    // difference along z into a distance square to that line: with a slant of 0.75, 0.05 m along z
    // are 0.05 / 1.25 = 0.04 m.
    const float end = (s.Axle() - s.WindowEnd + (p.y - s.BeltHeight) * s.WindowSlant - p.z) /
                      std::hypot(1.0f, s.WindowSlant);
    const float upper = RoundMax(0.036f - pillars.BehindFront(at), 0.032f - pillars.BelowRail(at), 0.1f);
    const float rear = std::max(end, 0.06f + pillars.BehindRear(at));
    return RoundMax(RoundMax(upper, rear, 0.06f), 0.034f - pillars.AboveFoot(at), 0.015f);
  });
  // The post behind the door.
  const float post = s.DoorZ() - s.DoorLength, half = s.Doors == 4 ? 0.04f : s.Chrome > 0 ? 0.008f : 0.025f;
  // Distance ahead of the post's middle line, which starts at the door's rear edge at belt height
  // and moves back 0.2 m for each metre up.
  const auto along = [&](const Corner& at) {
    return at.Position.z - post + (at.Position.y - s.BeltHeight) * 0.2f;
  };
  // Two cuts make three pieces. The first takes all that is not ahead of the post out of the pane;
  // the second takes the quarter light out of that, and what remains in behind is the post itself,
  // 2 * half wide.
  Shell::Piece behind = work.Surface.Cut(pane, [&](const Corner& at) { return along(at) - half; });
  const Shell::Piece quarter = work.Surface.Cut(behind, [&](const Corner& at) { return along(at) + half; });
  work.Add(work.Sunk(behind, 0), s.Doors == 4 ? Swatch::Gloss : work.Trim());
  // The post is drawn again from its back, 4 mm deeper, so that it can be seen from the seats too.
  work.AddInside(InsideOut(work.Sunk(behind, 0.004f)), kLining);
  work.AddGlass(work.Sunk(pane, 0.002f), 1);
  work.AddGlass(work.Sunk(quarter, 0.002f), 1);
}

// Of an open car's cabin there is only the windscreen, in a chrome frame.
void AddOpenScreen(CarWork& work, const Pillars& pillars) {
  Shell::Edges rim;
  const auto screen = [&](const Corner& at) {
    return at.Patch == CarSkin::kCabin
               ? RoundMax(pillars.BehindFront(at), 0.09f - pillars.BelowRail(at), 0.08f)
               : 1;
  };
  // The same glass is drawn from both sides, since without a roof one looks at it from behind as
  // well. The rest of the cabin is never drawn for an open car.
  const MeshData glass = work.Sunk(work.Cut(work.Cabin, screen, &rim), 0);
  work.AddGlass(glass, 0.4f);
  work.AddGlass(InsideOut(glass), 0.4f);
  // The profile ends where it began and so closes into a tube of eight sides, 24 mm thick, which
  // has no open back.
  work.Add(work.Surface.Mould(rim, {{0, -0.012f},
                                    {-0.009f, -0.008f},
                                    {-0.012f, 0},
                                    {-0.009f, 0.008f},
                                    {0, 0.012f},
                                    {0.009f, 0.008f},
                                    {0.012f, 0},
                                    {0.009f, -0.008f},
                                    {0, -0.012f}}),
           Swatch::Chrome);
}

// The roof from inside, a little lower than a wing reaches into it. Its patches are joined, or a seam would open
// between them when the model is simplified.
void AddLining(CarWork& work) {
  Shell::Piece lining = work.Cabin;
  std::map<std::array<float, 3>, uint32_t> corners;
  for (uint32_t& corner : lining) {
    const Vector3 at = work.Surface.Corners[corner].Position;
    // The first corner met at a place stands for all later ones there. Positions are compared
    // exactly, so corners that differ in the last digit stay apart. Only the numbers in this copy
    // change, not the cabin.
    corner = corners.try_emplace({at.x, at.y, at.z}, corner).first->second;
  }
  work.AddInside(WithUv(InsideOut(work.Sunk(lining, 0.012f)), Vector2(0)), kLining);
}

void AddRoof(CarWork& work, const Pillars& pillars) {
  const CarRoof roof = work.Shape.Roof;
  // This has to come before the cuts below, which take posts and rail out of the cabin and would
  // leave holes in the lining.
  if (work.Detail != CarDetail::Outline) AddLining(work);
  if (roof == CarRoof::Painted) return work.AddPaint(work.Sunk(work.Cabin, 0));
  const Shell::Piece posts = work.Surface.Cut(work.Cabin, [&](const Corner& at) {
    if (at.Patch != CarSkin::kCabin) return 1.0f;
    const float under = 0.034f - pillars.BelowRail(at);
    // Under a floating or black roof, the rear pillars stay painted.
    return roof == CarRoof::White
               ? under
               : std::max(under, work.Shape.Axle() - work.Shape.ScreenTop - 0.3f - at.Position.z);
  });
  work.Add(work.Sunk(posts, 0), Swatch::Gloss);
  if (roof == CarRoof::Black) {
    // The other side of the same 34 mm line, so posts and rail meet without a gap or an overlap.
    const Shell::Piece rail = work.Surface.Cut(work.Cabin, [&](const Corner& at) {
      return at.Patch == CarSkin::kCabin ? pillars.BelowRail(at) - 0.034f : 1;
    });
    work.Add(work.Sunk(rail, 0), Swatch::Gloss);
  }
  // Comes last, as it paints whatever the cuts have left.
  work.AddPaint(work.Sunk(work.Cabin, 0));
}

float SeatZ(const CarShape& s) {  // of its back, at the shoulders
  // Lengths such as ScreenTop count backwards from the axle. The smaller one keeps the seat under
  // a short roof: with ScreenTop 1.0 and RoofEnd 1.5 it is min(1.62, 1.55), so 1.55 m behind the
  // axle.
  return s.Axle() -
         (s.Roof == CarRoof::Open ? s.GlassEnd - 0.25f : std::min(s.ScreenTop + 0.62f, s.RoofEnd + 0.05f));
}

float SeatX(const CarShape& s) {
  // At least 0.2 m inside the roof's half width: a car 1.8 m wide with a RoofWidth of 0.6 gives
  // 0.54 - 0.2 = 0.34.
  return std::min(0.37f, s.Width * s.RoofWidth / 2 - 0.2f);
}

// The sides that only one triangle has. In the middle there is none: the other half of the car joins there.
Shell::Edges OutlineOf(const Shell::Piece& piece, const Shell& surface) {
  std::set<std::pair<uint32_t, uint32_t>> sides;
  for (size_t i = 0; i < piece.size(); ++i) {
    const uint32_t from = piece[i], to = piece[i % 3 == 2 ? i - 2 : i + 1];
    // Neighbours run along their common side in opposite directions, so the second erases what the
    // first has put in. Triangles 1 2 3 and 1 3 4 leave 1-2, 2-3, 3-4 and 4-1. Sides are matched
    // by corner number, so triangles that only touch in place keep theirs.
    if (!sides.erase({to, from})) sides.emplace(from, to);
  }
  std::erase_if(sides, [&](const auto& side) {
    return std::max(surface.Corners[side.first].Position.x, surface.Corners[side.second].Position.x) < 1e-4f;
  });
  return {sides.begin(), sides.end()};
}

// Under the glass the body's top is dashboard and shelf, and between them it is open.
void OpenCockpit(CarWork& work) {
  const CarShape& s = work.Shape;
  const bool isOpen = s.Roof == CarRoof::Open;
  std::vector<Vector2> foot;
  for (const Vector3& place : work.Skin.Cabin.Wall.Row(1)) foot.emplace_back(place.x, place.z);
  const auto underCabin = [&](const Corner& at) {
    const Vector2 place(at.Position.x, at.Position.z);
    // Places far ahead of the foot or behind it need no measuring. In these flat places y is the
    // car's z.
    if (at.Patch != CarSkin::kTop || place.y > foot.front().y + 0.2f || place.y < foot.back().y - 0.2f)
      return 1.0f;
    bool isInside = false;
    // Counts how often a line from the place towards greater x crosses the foot; an odd count
    // means inside. With the wall at x 0.7, a place at 0.2 crosses it once and one at 0.9 never.
    // The path needs no closing side, as that would lie in the car's middle.
    for (size_t i = 1; i < foot.size(); ++i)
      if ((foot[i - 1].y > place.y) != (foot[i].y > place.y))
        isInside ^= place.x < Lerp(foot[i - 1].x, foot[i].x, InverseLerp(foot[i - 1].y, foot[i].y, place.y));
    return DistanceToPath(foot, place) * (isInside ? -1 : 1);
  };
  // A long roof opens the body 0.75 m behind the seat's back, which makes room for the second row
  // that FurnishCabin sets 0.66 m behind it. The deck limits this: the opening ends at least 8 cm
  // ahead of it.
  const float rear = std::max(SeatZ(s) - (s.RoofEnd - s.ScreenTop > 0.8f ? 0.75f : 0.2f), s.DeckZ() + 0.08f);
  const auto cockpit = [&](const Corner& at) {
    const float along = std::max(at.Position.z - s.CowlZ() + 0.36f, rear - at.Position.z);
    return RoundMax(underCabin(at) + 0.03f, along, isOpen ? 0.14f : 0.02f);
  };
  if (isOpen) work.Surface.Refine(work.Body, cockpit, 0.03f, 0.003f);
  // The piece cut out is used for its outline alone and not drawn, which leaves the hole in the
  // body.
  const Shell::Edges rim = OutlineOf(work.Surface.Cut(work.Body, cockpit), work.Surface);
  const auto up = [](const Corner&) { return Vector3(0, 1, 0); };
  if (isOpen)
    work.AddInside(work.Surface.Mould(rim, {{-0.012f, 0}, {0, 0.012f}, {0.02f, 0}}, up), s.Seats * 0.6f);
  // Measured straight down instead of along the body's normals. From a rim at belt height the wall
  // ends 0.56 m down, 8 cm beneath the floor, so no gap opens between them.
  work.AddInside(work.Surface.Mould(rim, {{0, 0}, {0.02f, -0.56f}}, up), s.Seats * 0.6f);
  const float floor = s.BeltHeight - 0.48f, side = s.Width * 0.42f, front = s.CowlZ() - 0.34f;
  work.AddInside(MakeQuad({0, floor, front}, {side * 0.8f, floor, front}, {side * 0.8f, floor, rear},
                          {0, floor, rear}, {0, 1, 0}),
                 kLining);
  if (isOpen) return;
  // Takes the rest of the top under the cabin, to 5 mm outside its foot, so that it isn't painted.
  // The cockpit must be out of the body by now, or the shelf would close it.
  const Shell::Piece shelf =
      work.Surface.Cut(work.Body, [&](const Corner& at) { return underCabin(at) - 0.005f; });
  work.AddInside(work.Sunk(shelf, 0), kDashboard);
}

// What has an alpha above a half is left out while nobody drives, and what has this one takes the driver's colour.
constexpr float kDriversColour = 0.75f;

// A patch of a helmet that looks along z, between two angles from its front to the right, and two from its middle up.
MeshData HelmetPatch(Vector2 right, Vector2 up, float size, Colour low, Colour high) {
  // Steps of at most 20 degrees around and 18 up: a patch over 164 by 50 degrees gets 9 by 3.
  const int across = static_cast<int>(std::ceil((right.y - right.x) / 20)),
            rows = static_cast<int>(std::ceil((up.y - up.x) / 18));
  std::vector<std::vector<Vector3>> sections(rows + 1);
  for (int row = 0; row <= rows; ++row)
    for (int i = 0; i <= across; ++i) {
      const float turn = Lerp(right.x, right.y, Share(i, across)) * kDegrees,
                  rise = Lerp(up.x, up.y, Share(row, rows)) * kDegrees;
      const Vector3 ball(std::sin(turn) * std::cos(rise), std::sin(rise), std::cos(turn) * std::cos(rise));
      // Pushes the lower front forward, most at 45 degrees below straight ahead, where it is 0.707
      // * 0.707 = 0.5 and adds 3 cm before scaling.
      const float chin = std::max(-ball.y, 0.0f) * std::max(ball.z, 0.0f);
      sections[row].push_back((ball * Vector3(0.12f, 0.13f, 0.14f) + Vector3(0, 0, 0.06f * chin)) * size);
    }
  // The colours are added row by row, one for each corner, so they rely on the loft keeping its
  // corners in the order of the sections.
  MeshData patch = MakeLoft(sections, false);
  for (int row = 0; row <= rows; ++row)
    patch.Colours.insert(patch.Colours.end(), across + 1, Lerp(low, high, Share(row, rows)));
  return patch;
}

MeshData MakeHelmet() {
  constexpr Colour shell{1, 1, 1, kDriversColour}, white{1, 1, 1}, black{0.03f, 0.03f, 0.04f};
  // The patches overlap the shell, so they are scaled up to lie outside it: 1.02 on a radius of
  // 0.14 m is almost 3 mm. The pane at 1.04 is smaller than the black patch at 1.02 behind it,
  // whose border shows as a frame.
  MeshData helmet = HelmetPatch({-180, 180}, {-60, 90}, 1, shell, shell);
  helmet.Add(HelmetPatch({-180, 180}, {45, 58}, 1.02f, white, white));
  helmet.Add(HelmetPatch({-82, 82}, {-17, 33}, 1.02f, black, black));
  helmet.Add(HelmetPatch({-76, 76}, {-12, 27}, 1.04f, {0.5f, 0.74f, 0.9f}, {0.05f, 0.08f, 0.13f}));
  helmet.Add(HelmetPatch({-30, 30}, {-47, -35}, 1.03f, black, black));
  return helmet;
}

}  // namespace

// The windows have to be cut before the roof is added, because they take their panes out of the
// cabin and AddRoof uses up the remainder.
void CutCabin(CarWork& work) {
  const CarShape& s = work.Shape;
  const Pillars pillars(work.Skin.Cabin);
  const HullGrid::Point& sign = work.Skin.Cabin.Wall.At(4, 4);
  work.Model.ForSale = {sign.Position + sign.Normal * 0.012f, sign.Normal};
  OpenCockpit(work);
  if (s.Roof == CarRoof::Open) return AddOpenScreen(work, pillars);

  // Windscreen and rear window are bounded by a pillar on one side and by rail and foot. Only the
  // corners at the pillar are rounded; the other half of the glass joins at the car's middle.
  const auto endWindow = [&](float beside, float above, float below, float radius) {
    return RoundMax(beside, std::max(above, below), radius);
  };
  work.AddGlass(work.Sunk(CutWindow(work,
                                    [&](const Corner& at) {
                                      return endWindow(0.03f + pillars.BehindFront(at),
                                                       0.03f - pillars.BelowRail(at),
                                                       0.045f - pillars.AboveFoot(at), 0.05f);
                                    }),
                          0.002f),
                0.85f);
  work.AddGlass(work.Sunk(CutWindow(work,
                                    [&](const Corner& at) {
                                      return endWindow(
                                          0.07f - pillars.BehindRear(at), 0.06f - pillars.BelowRail(at),
                                          0.03f + s.RearWindowGap - pillars.AboveFoot(at), 0.06f);
                                    }),
                          0.002f),
                1);
  AddSideWindow(work, pillars);
  AddRoof(work, pillars);
}

void FurnishCabin(CarWork& work) {
  const CarShape& s = work.Shape;
  const MeshData cushion = MakeBlock(1.1f, work.IsFine() ? 3 : 2);
  const auto add = [&](Vector3 place, Vector3 half, Vector3 degrees, Colour colour) {
    work.AddInside(Placed(cushion, place, degrees, half), colour);
  };
  // In a low car the height limits the shoulders: with a belt at 0.9 and a height of 1.2 they are
  // at min(1.0, 0.92). The head rest then ends about 0.115 m below the car's height.
  const float x = SeatX(s), z = SeatZ(s), shoulder = std::min(s.BeltHeight + 0.1f, s.Height - 0.28f);
  add({x, shoulder - 0.26f, z + 0.07f}, {0.22f, 0.3f, 0.065f}, {-16, 0, 0}, s.Seats);
  add({x, shoulder + 0.09f, z - 0.02f}, {0.11f, 0.075f, 0.05f}, {-10, 0, 0}, s.Seats);
  if (!work.IsFine()) return;
  for (const float side : {-1.0f, 1.0f})
    add({x + side * 0.19f, shoulder - 0.24f, z + 0.12f}, {0.045f, 0.23f, 0.09f}, {-16, side * 14, 0},
        s.Seats * 0.75f);
  add({x, shoulder - 0.5f, z + 0.38f}, {0.23f, 0.07f, 0.27f}, {-8, 0, 0}, s.Seats);
  add({0, shoulder - 0.42f, z + 0.6f}, {0.09f, 0.1f, 0.55f}, {-8, 0, 0}, kDashboard);
  if (s.Roof == CarRoof::Open) return;
  add({0, s.Height - 0.16f, s.Axle() - s.ScreenTop + 0.1f}, {0.1f, 0.028f, 0.015f}, {}, kLining);
  // The bench reaches from -0.02 to 1.42 times x, just over the middle, so no gap is left there.
  if (s.RoofEnd - s.ScreenTop > 1)
    add({x * 0.7f, shoulder - 0.26f, z - 0.66f}, {x * 0.72f, 0.26f, 0.08f}, {-20, 0, 0}, s.Seats);
}

void AddDriver(CarWork& work) {
  const CarShape& s = work.Shape;
  if (!work.IsFine() && s.Roof != CarRoof::Open) return;  // behind dark glass nobody misses him
  // The driver sits at negative x, while the body is cut as the half with positive x, so the skin
  // is asked at -x. The dash is where OpenCockpit's opening begins.
  const float x = -SeatX(s), z = SeatZ(s), dash = s.CowlZ() - 0.36f,
              top = work.Skin.OnTop(-x, dash).Position.y;
  const MeshData wheel =
      MakeLathe({{0.15f, 0}, {0.165f, -0.015f}, {0.18f, 0}, {0.165f, 0.015f}, {0.15f, 0}}, 20);
  // At least half a metre ahead of the seat's back, however short the cabin is.
  const Vector3 hub(x, top - 0.07f, std::max(dash - 0.14f, z + 0.5f));
  work.AddInside(Facing(wheel, hub, {0, 0.35f, -1}), kDashboard * 1.3f);
  work.AddInside(Placed(MakeBlock(1, 3), hub, {20, 0, 0}, {0.15f, 0.035f, 0.02f}), kDashboard);
  work.AddInside(Placed(MakeBlock(0.7f, 3), {x, top, dash + 0.04f}, {}, {0.19f, 0.05f, 0.11f}), kDashboard);

  const auto add = [&](Vector3 place, Vector3 half, Vector3 degrees) {
    constexpr Colour kSuit{0.22f, 0.23f, 0.27f};
    work.Model.Interior.Add(Coloured(Placed(MakeBlock(0.15f, 3), place, degrees, half), kSuit));
  };
  // The helmet is 0.13 m high above its middle, so at least 8 cm remain to the car's height.
  const float head = std::min(s.Height - 0.21f, s.BeltHeight + 0.24f);
  work.Model.Interior.Add(Placed(MakeHelmet(), {x, head, z + 0.16f}));
  add({x, head - 0.35f, z + 0.2f}, {0.21f, 0.26f, 0.11f}, {-14, 0, 0});
  // The arms reach from 0.17 to 0.67 m ahead of the seat's back, past a wheel at its least
  // distance of 0.5.
  for (const float side : {-0.18f, 0.18f})
    add({x + side, head - 0.24f, z + 0.42f}, {0.045f, 0.05f, 0.25f}, {});
}
