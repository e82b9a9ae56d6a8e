// The last eighty metres: whoever looks on sees both cars come, and which of them is first.
#include "audio/audio_event.h"
#include "cars/physics/car_physics.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/renderer.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"
#include "race/race_event_data.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/effects/strip_finish.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "support/played_race.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/scene_load_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

// One way for the race to end, and a row of the suite at the end. A negative Lead puts the player
// behind; without Pictures none are taken.
struct Finish {
  const char* Name;
  float Lead;  // metres by which the player is ahead
  const char* Strip = "Race";
  bool IsFastHalfMile = false;
  const char* Pictures = nullptr;
};

// A car as it is seen. Shares of the picture.
struct SeenCar {
  explicit SeenCar(const RaceCompetitor& car) {
    const Renderer& body = *car.CarVisuals->BodyMeshNode()->Get<Renderer>();
    const Bounds bounds = body.LocalBounds();
    // The bits of corner choose the lower or upper bound on each axis: 5 is binary 101 and gives
    // Min.x, Max.y, Min.z. A single corner behind the camera marks the whole car, as its
    // projection means nothing then.
    for (int corner = 0; corner < 8; ++corner) {
      const Vector3 at{corner & 1 ? bounds.Min.x : bounds.Max.x, corner & 2 ? bounds.Min.y : bounds.Max.y,
                       corner & 4 ? bounds.Min.z : bounds.Max.z};
      const Vector3 seen = Camera::Main()->WorldToView(body.Owner()->ToWorld(at));
      IsBehindUs |= seen.z <= 0;
      // The box starts from the first corner; a default one could pull in a point that isn't the
      // car's.
      if (corner == 0) Box = {seen, seen};
      Box.Include(seen);
    }
  }
  float Width() const { return Box.Size().x; }
  bool IsThere() const {
    return !IsBehindUs && Box.Centre().x > 0 && Box.Centre().x < 1 && Box.Min.y > 0 && Box.Max.y < 1;
  }
  // The share of this one's box that the other's covers.
  float HiddenBy(const SeenCar& other) const {
    // Overlap along one axis, held at 0: for boxes apart on both axes two negative lengths would
    // multiply to a positive area. 0.1 of a width of 0.2 and 0.05 of a height of 0.1 make a
    // quarter hidden.
    const auto common = [&](int axis) {
      return std::max(
          std::min(Box.Max[axis], other.Box.Max[axis]) - std::max(Box.Min[axis], other.Box.Min[axis]), 0.0f);
    };
    return common(0) * common(1) / (Box.Size().x * Box.Size().y);
  }

  Bounds Box;
  bool IsBehindUs = false;
};

class LastEightyMetres : public testing::TestWithParam<Finish> {
 protected:
  void SetUp() override {
    SceneLoadManager::RaceToShow = GetParam().Strip;
    const RaceEventData& event = GetParam().IsFastHalfMile ? race.LastLadderRace() : race.FirstLadderRace();
    race.TakeCarLike(event);
    race.Start(event);
    ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
    // The way to the last 81 metres isn't looked at; the test itself takes over just before the
    // finish is filmed.
    Draw::SetWatched(false);
    ASSERT_TRUE(race.DriveLeadingBy(GetParam().Lead, [] { return ToGo(0) < 81; }));
    Draw::SetWatched(true);
  }
  void TearDown() override { SceneLoadManager::RaceToShow.clear(); }

  // Of the player, or of a car that is so far behind him.
  static float ToGo(float behind) {
    // With a distance of 402.3, the player at 400 and the other 2.2 behind, that car still has 4.5
    // to go. Below zero it is through.
    return RaceController::RaceDistance() - PlayedRace::Car().DistanceTravelled + behind;
  }
  static const RaceCompetitor& Player() { return *CompetitorManager::Instance()->LocalCompetitor(); }
  static const RaceCompetitor& Opponent() { return *CompetitorManager::Instance()->OtherCompetitor(); }

  static Vector3 NoseOf(const RaceCompetitor& car) {
    const Bounds& body = car.CarVisuals->BodyMeshNode()->Get<Renderer>()->WorldBounds();
    return {body.Centre().x, body.Centre().y, body.Max.z};
  }
  static float NoseToLine() {
    return World::FindFirst<StripFinish>()->Owner()->Position().z - NoseOf(Player()).z;
  }
  // Of its housing, without the soft shadow around that. A share of the picture, from below.
  static float TopOfDial() {
    const Bounds dial =
        RaceHUDController::Instance()->Owner()->FindBelow("Dome")->Get<Renderer>()->WorldBounds();
    return GUICamera::Instance()->Get<Camera>()->WorldToView(dial.Max).y - 0.015f;
  }
  // How far the opponent is seen from where he would be beside the player. A share of the picture's width.
  static float SeenLead() {
    // Moves the opponent's nose along z to the player's and projects both points, so only their
    // lead, and not the lane they're in, counts.
    const Vector3 nose = NoseOf(Opponent()), level{nose.x, nose.y, NoseOf(Player()).z};
    return std::abs(Camera::Main()->WorldToView(nose).x - Camera::Main()->WorldToView(level).x);
  }

  PlayedGame game;
  PlayedRace race{game};
};

TEST_P(LastEightyMetres, BothCarsComeAndGrowAndItIsSeenWhoIsFirst) {
  const float lead = GetParam().Lead;
  const bool isClose = std::abs(lead) < 3;
  float players = 0, opponents = 0, playerAtLine = 0, opponentAtLine = 0;
  int pictures = 0;
  ASSERT_TRUE(race.DriveLeadingBy(lead, [&] {
    // Shot 0 comes before the filming of the finish and isn't judged.
    if (SequenceManager::Instance()->ActiveSequence()->CurrentShot == 0) return false;
    const float toGo = ToGo(0), opponentToGo = ToGo(lead);
    // He is seen between his last two steps, which lie further apart in a faster car.
    if (Time::Scale() < 0.1f) EXPECT_NEAR(NoseToLine(), toGo, 0.25f);
    const SeenCar player(Player()), opponent(Opponent());
    if (toGo > 0) {
      EXPECT_EQ(Sound::CountPlaying(AudioEvent::CarEffects_EndRaceEngineZoom), 2) << "both are heard to come";
      EXPECT_TRUE(player.IsThere()) << toGo;
      // players holds the greatest width so far, and 3 percent below it is allowed, so the car may
      // waver but not shrink.
      EXPECT_GT(player.Width(), players * 0.97f) << toGo;
      if (toGo < 2) EXPECT_GT(player.Box.Min.y, TopOfDial()) << "the dial hides his car";
      playerAtLine = players = std::max(players, player.Width());
    }
    // In a clear win or loss the opponent is judged only until the player has 6 metres to go; in a
    // close race, up to the line.
    if (opponentToGo > 0 && toGo > (isClose ? 0 : 6)) {
      EXPECT_TRUE(opponent.IsThere()) << toGo;
      EXPECT_LT(opponent.HiddenBy(player), 0.6f) << toGo;
      EXPECT_GT(opponent.Width(), opponents * 0.97f) << toGo;
      // A lead of 2.2 must show as 0.022 of the width; leads over 5 ask for no more than 0.05.
      EXPECT_GT(SeenLead(), std::min(std::abs(lead), 5.0f) * 0.01f) << toGo;
      opponentAtLine = opponents = std::max(opponents, opponent.Width());
    }
    constexpr float kPictures[] = {82, 45, 20, 7, 1.5f, 0.1f};
    // Each threshold gives one picture, once the player is nearer than that; the count is checked
    // before it is used as an index.
    if (GetParam().Pictures && pictures < 6 && toGo < kPictures[pictures])
      game.Picture(Format("{0}-{1}", GetParam().Pictures, ++pictures));
    if (std::max(toGo, opponentToGo) > 0) EXPECT_FALSE(QuibsFlag::Instance()->IsActive());
    return PlayedRace::State() > RaceStateEnum::race;
  }));
  EXPECT_GT(playerAtLine, 0.21f);
  if (isClose) EXPECT_GT(opponentAtLine, 0.16f);
}

// GoogleTest takes only letters, digits and underscores in these names, and each must be unique.
INSTANTIATE_TEST_SUITE_P(
    Race, LastEightyMetres,
    testing::Values(Finish{"ByHalfALength", 2.2f, "Race", false, "Race-finish"},
                    Finish{"LostByHalfALength", -2.2f},
                    Finish{"ClearWin", 10, "Race", false, "Race-finish-clear"}, Finish{"ClearLoss", -12},
                    Finish{"FastHalfMile", -1.2f, "Race", true},
                    Finish{"AirfieldByHalfALength", -1.5f, "RaceMultiHigh", false, "Race-airfield-finish"},
                    Finish{"AirfieldClearLoss", -10, "RaceMultiHigh", false, "Race-airfield-finish-clear"}),
    [](const auto& finish) { return finish.param.Name; });

}  // namespace
