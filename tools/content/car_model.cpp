/*
 * Builds the meshes of a car by cutting its skin open. CarMaker starts with all of the skin in
 * mRest; Cut takes out the piece where a field of distances is below 0, which is then drawn into
 * Glass, Details or Lamps, and leaves the rest for the cuts after it. What none of them took
 * becomes the painted body. The cuts work on the right half, until Mirror adds the left. Their
 * order in Make counts, as where two outlines overlap the earlier one gets the skin.
 */
#include "content/car_model.h"

#include <algorithm>
#include <cmath>

#include "content/car_paint.h"
#include "content/car_parts.h"
#include "content/car_wheel.h"

namespace {

using Corner = Shell::Corner;

// The larger of two distances, with a rounded corner where they meet.
float RoundMax(float a, float b, float radius) {
  // Away from the corner only one distance counts, so straight edges stay put. Where a and b are
  // both 0 and the radius is 0.05, the result is 0.021, so the sharp corner itself falls outside.
  const float x = std::max(radius + a, 0.0f), y = std::max(radius + b, 0.0f);
  return std::min(std::max(a, b), -radius) + std::sqrt(x * x + y * y);
}

// How far a value is from the middle of the nearest of many bars.
float FromBar(float value, float step) {
  // Bars have their middles at half steps. With a step of 0.16, a value of 0.08 gives 0 and 0.16
  // gives 0.08, the most there is.
  const float row = value / step;
  return std::abs(row - std::floor(row) - 0.5f) * step;
}

// Moves along the normal, into the car. The depth is copied into the result, which lives on after
// this call.
Shell::Move Sunk(float depth) {
  return [=](const Corner& at) { return at.Normal * -depth; };
}

// Cuts the skin open, piece by piece, and fills the openings.
class CarMaker : private CarShape {
 public:
  // The skin is made from the base's numbers and mRest from the skin, so the members have to stay
  // declared in this order.
  CarMaker(const CarShape& shape, int steps)
      : CarShape(shape), mSteps(steps), mSkin(*this, steps), mRest(mSkin.All) {}

  // The body is drawn and painted only when all the cuts are done. Parts added before Mirror are
  // made for the right half; the interior and wheels come after it and aren't doubled.
  CarModel Make(int paintSize) {
    CutArches();
    if (Open) CutRoof();
    CutWindows();
    CutLamps();
    CutOpenings();
    CutTrim();
    if (Tail == CarTail::Bed) CutBed();
    mSkin.Surface.Draw(mRest, mModel.Body, 0);
    if (paintSize) mModel.Paint = MakeCarPaint(mSkin, mRest, paintSize);
    AddFloor();
    FindPlaces();
    AddMountedParts(mSkin, mModel.Body, mModel.Details);
    for (MeshData* mesh : {&mModel.Body, &mModel.Glass, &mModel.Details, &mModel.Lamps}) Mirror(*mesh);
    for (MeshData* mesh : {&mModel.Body, &mModel.Details}) mesh->Colours.clear();
    AddInterior(mSkin, mModel.Interior);
    AddWheels();
    return std::move(mModel);
  }

 private:
  Shell::Piece Cut(const Shell::Field& field, Shell::Edges* rim = nullptr) {
    return mSkin.Surface.Cut(mRest, field, rim);
  }
  // For outlines with narrow curves. Coarse models do without.
  Shell::Piece CutFinely(const Shell::Field& field, Shell::Edges* rim, float height = 1) {
    // Only at more than two steps, and before the cut, so that the outline runs through small
    // pieces: an opening 0.05 high is refined to 0.015.
    if (mSteps > 2) mSkin.Surface.Refine(mRest, std::min(0.025f, height * 0.3f), field);
    return Cut(field, rim);
  }

  // ---- Drawing with a swatch of the common picture
  void DrawDetail(const Shell::Piece& piece, int swatch, const Shell::Move& offset = {}) {
    const size_t first = mModel.Details.Positions.size();
    mSkin.Surface.Draw(piece, mModel.Details, 0, offset);
    SetSwatch(first, swatch);
  }
  void DrawWall(const Shell::Edges& rim, const Shell::Move& from, const Shell::Move& to, int swatch) {
    const size_t first = mModel.Details.Positions.size();
    mSkin.Surface.DrawWall(rim, from, to, mModel.Details, 0);
    SetSwatch(first, swatch);
  }
  // Only what was drawn since first gets the swatch. Uv2 is what Mirror gives to the left half, so
  // both are set.
  void SetSwatch(size_t first, int swatch) {
    MeshData& mesh = mModel.Details;
    for (size_t i = first; i < mesh.Uv.size(); ++i) mesh.Uv[i] = mesh.Uv2[i] = CarModel::SwatchUv(swatch);
  }

  void CutArches() {
    for (float z : {Wheelbase / 2, -Wheelbase / 2}) {
      Shell::Edges rim;
      // The field is the distance to a circle around the axle, which lies WheelRadius above the
      // road. Other patches answer 1, well outside.
      Cut(
          [&](const Corner& at) {
            return at.Patch == kSide
                       ? std::hypot(at.Position.z - z, at.Position.y - WheelRadius) - mSkin.ArchRadius()
                       : 1;
          },
          &rim);
      // The lip folds inwards; behind it is the dark of the wheel housing.
      const auto lip = [](const Corner&) { return Vector3(-0.025f, 0, 0); };
      // Moves every point to the same x, 0.2 of the car's width, so the housing ends flat however
      // the side is curved.
      const auto deep = [&](const Corner& at) { return Vector3(Width * 0.2f - at.Position.x, 0, 0); };
      DrawWall(rim, {}, lip, CarModel::kGloss);
      DrawWall(rim, lip, deep, CarModel::kBlack);
    }
  }

  // ---- Windows
  // An open car has nothing above its belt between windscreen and deck.
  void CutRoof() {
    Shell::Edges rim;
    Cut(
        [&](const Corner& at) {
          if (at.Patch != kTop && at.Patch != kSide) return 1.0f;
          const float along = std::max(kHeader + 0.25f - at.Place.x, at.Place.x - kDeck) * 0.3f;
          return at.Patch == kTop ? along : std::max(along, (kBelt + 0.15f - at.Place.y) * 0.3f);
        },
        &rim);
    DrawWall(rim, {}, Sunk(0.03f), CarModel::kGloss);
  }

  void CutWindows() {
    const float axle = Wheelbase / 2, cowl = axle - ScreenBase;
    AddWindow([&](const Corner& at) {
      if (at.Patch != kSide || at.Place.y < kShoulder + 0.5f) return 1.0f;
      const Vector3& p = at.Position;
      const float slope =
          (mSkin.LineHeight(kRail, p.z + 0.05f) - mSkin.LineHeight(kRail, p.z - 0.05f)) / 0.1f;
      // The gap below the rail is measured upright; dividing by the root turns it into the
      // distance square to the rail, so the pillar stays equally wide where the rail is steep. At
      // a slope of 1, a gap of 0.1 counts as 0.071.
      const float under = (p.y - mSkin.LineHeight(kRail, p.z)) / std::sqrt(1 + slope * slope) + Pillar;
      const float over = mSkin.LineHeight(kBelt, p.z) + 0.02f - p.y;
      const float rear = axle - WindowEnd + (p.y - BeltHeight) * WindowSlant - p.z;
      return RoundMax(RoundMax(under, over, 0.025f),
                      RoundMax(p.z - cowl + 0.12f, rear / std::hypot(1.0f, WindowSlant), 0.02f), 0.04f);
    });
    AddWindow([&](const Corner& at) {
      if (at.Patch != kTop || at.Place.x < kCowl - 0.1f || at.Place.x > kHeader + 0.5f) return 1.0f;
      return RoundMax(Pillar * 0.8f - mSkin.FromRail(at),
                      std::max(0.03f - mSkin.Behind(at, kCowl), mSkin.Behind(at, kHeader) + 0.03f), 0.05f);
    });
    AddWindow([&](const Corner& at) {
      if (at.Patch != kTop || at.Place.x < kRoofEnd - 0.5f || at.Place.x > kDeck + 0.1f) return 1.0f;
      return RoundMax(Pillar * 1.5f - mSkin.FromRail(at),
                      std::max(0.04f - mSkin.Behind(at, kRoofEnd), mSkin.Behind(at, kDeck) + 0.05f), 0.06f);
    });
  }

  // Glass with its black edge, a little lower than the paint around it, and black posts between the doors.
  void AddWindow(const Shell::Field& field) {
    Shell::Edges rim;
    if (mSteps > 2) mSkin.Surface.Refine(mRest, 0.025f, field);
    Shell::Piece frame = Cut(field, &rim);
    // The glass begins 0.016 inside the outline, so what stays in frame is a ring of that width.
    Shell::Piece glass = mSkin.Surface.Cut(frame, [&](const Corner& at) { return field(at) + 0.016f; });
    const float post = Wheelbase / 2 - ScreenBase - 0.04f - DoorLength;
    // Posts are cut out of the glass and don't lie over it. Cars with four doors get one 0.07
    // wide, others 0.024.
    const Shell::Piece posts = mSkin.Surface.Cut(glass, [&](const Corner& at) {
      return at.Patch == kSide ? std::abs(at.Position.z - post + 0.02f) - (Doors == 4 ? 0.035f : 0.012f) : 1;
    });
    DrawWall(rim, {}, Sunk(0.005f), CarModel::kBlack);
    DrawDetail(frame, Chrome > 0 ? CarModel::kChrome : CarModel::kGloss, Sunk(0.005f));
    DrawDetail(posts, CarModel::kGloss, Sunk(0.005f));
    mSkin.Surface.Draw(glass, mModel.Glass, 0, Sunk(0.005f));
  }

  // ---- Front and rear. Sideways, places are measured around the corner of the car.
  float Sideways(const Corner& at, bool front) const {
    const float behind = front ? mSkin.Nose() - at.Position.z : at.Position.z - mSkin.Tail();
    // Lets an outline run on around the corner: a point at x 0.8 that lies 0.2 behind the nose
    // counts as 0.92.
    return at.Position.x + std::max(0.0f, behind) * 0.6f;
  }
  float Outside(const CarOpening& opening, const Corner& at, bool front) const {
    const bool isNear = front ? at.Position.z > mSkin.Nose() - 0.9f : at.Position.z < mSkin.Tail() + 0.9f;
    // An opening without width is none, which also keeps the divisions below from 0. The edge to
    // hood or deck, near kRail, stays closed.
    if (opening.Width <= 0 || !isNear || CarSkin::LineOf(at) > kRail - 0.06f) return 1;
    const float x = Sideways(at, front) - opening.X, y = at.Position.y - opening.Y - x * opening.Slant;
    // Tapers from the inner end to the outer: a Height of 0.2 with a Taper of 0.5 is 0.2 high
    // inside and 0.1 outside.
    const float half = opening.Height / 2 * (1 - opening.Taper * Clamp01(x / opening.Width + 0.5f));
    return RoundMax(std::abs(x) - opening.Width / 2, std::abs(y) - half,
                    std::min(opening.Corner, half * 0.95f));
  }

  void CutOpenings() {
    const auto inwards = [](float depth) {
      return [=](const Corner& at) { return (at.Normal * 0.35f + Vector3(0, 0, 0.65f)) * -depth; };
    };
    for (const CarOpening* opening : {&Grille, &Intake}) {
      const auto field = [&](const Corner& at) { return Outside(*opening, at, true); };
      Shell::Edges rim;
      Shell::Piece hole = CutFinely(field, &rim);
      DrawWall(rim, {}, inwards(0.05f), CarModel::kGloss);
      if (Chrome > 0) {
        Shell::Piece inner = mSkin.Surface.Cut(hole, [&](const Corner& at) { return field(at) + 0.014f; });
        DrawDetail(hole, CarModel::kChrome);
        // Cut left only the chrome ring in hole; from here on hole is what lies inside of it.
        std::swap(hole, inner);
      }
      FillGrille(hole, *opening, opening == &Grille ? GrilleLook : CarGrille::Mesh, inwards(0.04f), true);
    }
    Shell::Edges nose;
    const Shell::Piece face =
        CutFinely([&](const Corner& at) { return Outside(NosePanel, at, true); }, &nose);
    DrawWall(nose, {}, Sunk(0.008f), CarModel::kGloss);
    DrawDetail(face, CarModel::kGloss, Sunk(0.008f));
    const auto panel = [&](const Corner& at) { return Outside(TailPanel, at, false); };
    Shell::Edges rim;
    const Shell::Piece tail = CutFinely(panel, &rim);
    DrawWall(rim, {}, Sunk(0.012f), CarModel::kGloss);
    FillGrille(tail, TailPanel, CarGrille::Mesh, Sunk(0.012f), false);

    // An air scoop before the rear wheel, deeper towards its rear.
    const float middle = Wheelbase / 2 - Scoop.X;
    const auto scoop = [&](const Corner& at) {
      if (at.Patch != kSide || Scoop.Width <= 0) return 1.0f;
      const float x = middle - at.Position.z, y = at.Position.y - Scoop.Y - x * Scoop.Slant;
      const float half = Scoop.Height / 2 * (1 - Scoop.Taper * Clamp01(x / Scoop.Width + 0.5f));
      return RoundMax(std::abs(x) - Scoop.Width / 2, std::abs(y) - half,
                      std::min(Scoop.Corner, half * 0.95f));
    };
    const auto deep = [&](const Corner& at) {
      return Vector3(-0.005f - 0.09f * Clamp01((middle - at.Position.z) / Scoop.Width + 0.5f), 0, 0);
    };
    Shell::Edges edges;
    const Shell::Piece hollow = CutFinely(scoop, &edges);
    DrawWall(edges, {}, deep, CarModel::kGloss);
    DrawDetail(hollow, CarModel::kBlack, deep);
  }

  void FillGrille(const Shell::Piece& piece, const CarOpening& opening, CarGrille look,
                  const Shell::Move& offset, bool front) {
    MeshData& mesh = mModel.Details;
    const size_t first = mesh.Positions.size();
    // The pattern is laid from the opening's inner end, or from the middle of the car if the
    // opening reaches across it. With X 0.5 and Width 0.4, it starts at x 0.3.
    const float inner = std::max(0.0f, opening.X - opening.Width / 2);
    mSkin.Surface.Draw(piece, mesh, 0, offset);
    for (size_t i = first; i < mesh.Positions.size(); ++i) {
      const Vector3& at = mesh.Positions[i];
      const float behind = std::max(0.0f, front ? mSkin.Nose() - at.z : at.z - mSkin.Tail());
      mesh.Uv[i] = mesh.Uv2[i] = CarModel::GrilleUv(look, {at.x + behind * 0.6f - inner, at.y - opening.Y});
    }
  }

  void CutLamps() {
    AddLamp(HeadLamp, HeadLampLook, true);
    AddLamp(TailLamp, TailLampLook, false);
  }

  // Lamps hold their colour in their corners, and in alpha how much they shine.
  void AddLamp(const CarOpening& opening, CarLamp look, bool front) {
    const auto field = [&](const Corner& at) { return Outside(opening, at, front); };
    const Colour light = front ? Colour(1, 0.98f, 0.92f, 1) : Colour(1, 0.03f, 0.015f, 1);
    const Colour bowl = front ? Colour(0.11f, 0.11f, 0.12f, 0) : Colour(0.16f, 0.006f, 0.006f, 0.15f);
    const Colour mirror = front ? Colour(0.55f, 0.57f, 0.6f, 0) : Colour(0.45f, 0.01f, 0.01f, 0.3f);
    const auto cut = [&](Shell::Piece& piece, const Shell::Field& where) {
      return mSkin.Surface.Cut(piece, where);
    };

    Shell::Edges rim;
    Shell::Piece edge = CutFinely(field, &rim, opening.Height);
    if (mSteps > 2) mSkin.Surface.Refine(edge, std::min(0.03f, opening.Height * 0.4f), field, true);
    // Adding to a field shrinks its outline: inside starts 0.007 within, and edge keeps the rim.
    Shell::Piece inside = cut(edge, [&](const Corner& at) { return field(at) + 0.007f; });
    DrawWall(rim, {}, Sunk(0.012f), CarModel::kGloss);
    DrawDetail(edge, Chrome > 0 ? CarModel::kChrome : CarModel::kGloss, Sunk(0.004f));

    if (opening.Height < 0.05f) return DrawLamp(inside, light, Sunk(0.004f));  // a blade of light

    if (look == CarLamp::Blocks) {
      // Three blocks, each 0.8 of its step: a lamp 0.6 wide gets blocks of 0.16 and gaps of 0.04.
      const float step = opening.Width / 3;
      const Shell::Piece blocks = cut(inside, [&](const Corner& at) {
        return std::max(FromBar(Sideways(at, front) - opening.X + opening.Width / 2, step) - step * 0.4f,
                        field(at) + 0.018f);
      });
      DrawLamp(blocks, light, Sunk(0.004f));
    } else if (look == CarLamp::Brow) {
      const Shell::Piece brow = cut(inside, [&](const Corner& at) {
        const float x = Sideways(at, front) - opening.X, y = at.Position.y - opening.Y - x * opening.Slant;
        return std::max(std::abs(y + opening.Height * 0.27f) - std::min(0.009f, opening.Height * 0.1f),
                        field(at) + 0.014f);
      });
      DrawLamp(brow, light, Sunk(0.004f));
    } else if (look == CarLamp::Strip) {
      Shell::Piece strip = inside;
      // The names change places: inside shrinks by another 0.012, and strip is left as the ring
      // between.
      inside = cut(strip, [&](const Corner& at) { return field(at) + 0.019f; });
      DrawLamp(strip, light, Sunk(0.006f));
    }
    // Bowls with a bright core: headlamps, and round tail lamps.
    if (look == CarLamp::Round || front) {
      const float radius =
          look == CarLamp::Round ? std::min(opening.Height, opening.Width) * 0.42f : opening.Height * 0.26f;
      // At least one bowl, and the loop draws two at most. A round lamp of 0.5 by 0.16 has a
      // radius of 0.067, room for 2.86, so two, 0.115 to either side of the middle.
      const int count = std::max(1, static_cast<int>(opening.Width / (radius * 2.6f)));
      for (int i = 0; i < std::min(count, 2); ++i) {
        const float x =
            opening.X + (count == 1 ? 0.0f : (static_cast<float>(i) - 0.5f) * opening.Width * 0.46f);
        const auto round = [&](const Corner& at) {
          return std::hypot(Sideways(at, front) - x,
                            at.Position.y - opening.Y - (x - opening.X) * opening.Slant) -
                 radius;
        };
        Shell::Piece eye = cut(inside, round);
        // Adding a share of the radius leaves a core of 0.55 of it in headlamps and 0.7 in tail
        // lamps.
        const Shell::Piece core =
            cut(eye, [&](const Corner& at) { return round(at) + radius * (front ? 0.45f : 0.3f); });
        DrawLamp(eye, mirror, Sunk(0.006f));
        DrawLamp(core, light, Sunk(0.001f));
      }
    }
    // Comes last: by now everything that shines has been cut out of inside.
    DrawLamp(inside, bowl, Sunk(0.012f));
  }
  void DrawLamp(const Shell::Piece& piece, Colour colour, const Shell::Move& offset) {
    mSkin.Surface.Draw(piece, mModel.Lamps, 0, offset);
    mModel.Lamps.Colours.resize(mModel.Lamps.Positions.size(), colour);
  }

  // ---- Trim: the black skirt around the lower edge, and chrome bumpers.
  void CutTrim() {
    // Skirt is a height in lines of the cage, 1 being the rocker; 0.12 makes it roughly a length.
    const auto skirt = [&](const Corner& at) { return (CarSkin::LineOf(at) - Skirt) * 0.12f; };
    const Shell::Piece lower = Cut(skirt);
    DrawDetail(lower, CarModel::kGloss, [&](const Corner& at) {  // its edge may stand out
      // Outwards but level, fading to 0 at the skirt's upper edge: with Skirt 1 and Lip 0.04,
      // halfway up it is 0.02.
      return at.Normal * Vector3(1, 0, 1) * Lip * Clamp01(1 - CarSkin::LineOf(at) / std::max(Skirt, 0.1f));
    });
    // Under the tail it reaches higher, between the exhausts.
    const auto diffuser = [&](const Corner& at) {
      if (at.Patch != kRear || Chrome > 0) return 1.0f;
      return RoundMax(at.Position.x - Width * 0.4f, at.Position.y - RideHeight - 0.3f, 0.04f);
    };
    Shell::Edges rim;
    Shell::Piece panel = Cut(diffuser, &rim);
    // The fins are cut from the panel and drawn unsunk, so they stand 0.025 out of it, 0.016 wide
    // and 0.16 apart.
    const Shell::Piece fins =
        mSkin.Surface.Cut(panel, [&](const Corner& at) { return FromBar(at.Position.x, 0.16f) - 0.008f; });
    DrawWall(rim, {}, Sunk(0.025f), CarModel::kGloss);
    DrawDetail(panel, CarModel::kBlack, Sunk(0.025f));
    DrawDetail(fins, CarModel::kGloss);

    if (Chrome <= 0) return;
    for (bool front : {true, false}) {
      const float height = WheelRadius + 0.09f;
      // A band around height, Chrome tall, that runs around the corner as far as 0.5 from the end
      // of the car.
      const auto bumper = [&](const Corner& at) {
        const float end = front ? at.Position.z - mSkin.Nose() : mSkin.Tail() - at.Position.z;
        return RoundMax(std::abs(at.Position.y - height) - Chrome / 2, -end - 0.5f, 0.03f);
      };
      Shell::Edges edges;
      const Shell::Piece band = Cut(bumper, &edges);
      const auto out = [&](const Corner& at) {
        const float y = (at.Position.y - height) / (Chrome / 2);
        // Round from above to below: 0.03 out at its edges, 0.06 in the middle.
        return at.Normal * (0.03f + 0.03f * std::sqrt(std::max(0.0f, 1 - y * y)));
      };
      const size_t first = mModel.Details.Positions.size();
      DrawDetail(band, CarModel::kChrome, out);
      for (size_t i = first; i < mModel.Details.Positions.size(); ++i) {
        const float y = (mModel.Details.Positions[i].y - height) / (Chrome / 2);
        mModel.Details.Normals[i] = glm::normalize(mModel.Details.Normals[i] + Vector3(0, y * 1.3f, 0));
      }
      Shell::Edges outside;
      // Walls elsewhere go into the car and this one comes out, so the edges are turned round to
      // make it face outwards.
      for (const auto& [a, b] : edges) outside.emplace_back(b, a);
      DrawWall(outside, {}, out, CarModel::kChrome);
    }
  }

  // ---- The open bed of a pick-up, sunk into the deck.
  void CutBed() {
    Shell::Edges rim;
    const auto field = [&](const Corner& at) {
      if (at.Patch != kTop || at.Place.x < kDeck) return 1.0f;
      return RoundMax(0.03f - mSkin.FromRail(at),
                      std::max(0.07f - mSkin.Behind(at, kDeck), mSkin.Behind(at, kTail) + 0.08f), 0.03f);
    };
    const Shell::Piece bed = Cut(field, &rim);
    const float floor = WheelRadius * 1.45f;
    // Whatever the deck's shape, every point drops to one height, 1.45 wheel radii; the normals
    // below are turned up to match.
    const auto down = [&](const Corner& at) { return Vector3(0, floor - at.Position.y, 0); };
    DrawWall(rim, {}, down, CarModel::kDark);
    const size_t first = mModel.Details.Positions.size();
    DrawDetail(bed, CarModel::kDark, down);
    for (size_t i = first; i < mModel.Details.Normals.size(); ++i)
      mModel.Details.Normals[i] = Vector3(0, 1, 0);
  }

  // The underside, to be seen only from low down.
  void AddFloor() {
    MeshData& mesh = mModel.Details;
    const auto first = static_cast<uint32_t>(mesh.Positions.size());
    constexpr int pieces = 12;
    for (int i = 0; i <= pieces; ++i) {
      const float z = Lerp(mSkin.Nose() - NosePlan * 0.6f, mSkin.Tail() + TailPlan * 0.6f,
                           static_cast<float>(i) / pieces);
      const float x = mSkin.Nearest(kSide, {Width / 2, RideHeight, z}).Position.x - 0.03f;
      // Each row has a point just inside the skin and one at x 0, where the mirrored half meets
      // it.
      for (float across : {x, 0.0f}) {
        mesh.Positions.emplace_back(across, mSkin.LineHeight(kBottom, z) + 0.015f, z);
        mesh.Normals.emplace_back(0, -1, 0);
        mesh.Uv.push_back(CarModel::SwatchUv(CarModel::kBlack));
        mesh.Uv2.push_back(mesh.Uv.back());
      }
    }
    for (uint32_t i = first; i + 3 < mesh.Positions.size(); i += 2) mesh.AddQuad(i, i + 1, i + 3, i + 2);
  }

  void FindPlaces() {
    const auto outside = [&](int patch, Vector3 near, float distance) {
      const Corner& at = mSkin.Nearest(patch, near);
      return at.Position + at.Normal * distance;
    };
    mModel.PlatePlace = outside(kRear, {0, PlateHeight, mSkin.Tail()}, 0.012f);
    const auto lamp = [&](const CarOpening& opening, bool front) {
      // A lamp in the middle of the car has X 0; its flare is moved out to 0.35 of its Width, yet
      // no further than 0.42 of the car's.
      const float x = std::max(opening.X, opening.Width * 0.35f), end = front ? mSkin.Nose() : mSkin.Tail();
      return outside(front ? kFront : kRear, {std::min(x, Width * 0.42f), opening.Y, end}, 0.03f);
    };
    mModel.HeadLamp = lamp(HeadLamp, true);
    mModel.TailLamp = lamp(TailLamp, false);
  }

  static void Mirror(MeshData& mesh) {
    // A Uv2 of 0 stands for "not given"; such corners show the same on the left as on the right.
    // Uv2 is done with afterwards.
    mesh.Uv2.resize(mesh.Uv.size());
    for (size_t i = 0; i < mesh.Uv.size(); ++i)
      if (mesh.Uv2[i] == Vector2(0)) mesh.Uv2[i] = mesh.Uv[i];
    MeshData half = mesh;
    half.Uv = half.Uv2;
    mesh.Add(half, MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), {-1, 1, 1}));
    mesh.Uv2.clear();
  }

  void AddWheels() {
    const auto add = [&](float width, float flare, float z, MeshData& tyre, MeshData& rim, Vector3& place) {
      const WheelSize size{WheelRadius, width, WheelRadius * RimSize};
      const int segments = mSteps > 2 ? 48 : mSteps > 1 ? 24 : 12;
      tyre = MakeTyre(size, segments);
      rim = MakeRim(size, *this, segments);
      // Just inside of the arch, where that is narrowest.
      const float top = WheelRadius + mSkin.ArchRadius() * 0.8f;
      // 0.8 up and 0.6 forward is a point right on the arch, since 0.64 + 0.36 = 1. The tyre's
      // outer face then stands 0.012 inside of it.
      const float arch =
          mSkin.Nearest(kSide, {Width / 2 + flare, top, z + mSkin.ArchRadius() * 0.6f}).Position.x;
      place = {arch - 0.012f - width / 2, WheelRadius, z};
    };
    add(FrontTyre, FrontFlare, Wheelbase / 2, mModel.FrontWheel, mModel.FrontRim, mModel.FrontAxle);
    add(RearTyre, RearFlare, -Wheelbase / 2, mModel.RearWheel, mModel.RearRim, mModel.RearAxle);
  }

  int mSteps;
  CarSkin mSkin;
  Shell::Piece mRest;  // of the skin: what is still to be painted
  CarModel mModel;
};

}  // namespace

CarModel MakeCar(const CarShape& shape, int steps, int paintSize) {
  return CarMaker(shape, steps).Make(paintSize);
}
