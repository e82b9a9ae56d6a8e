// The strip on the old airfield, as it is filmed.
#include <optional>
#include <set>

#include "cars/physics/car_physics.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"
#include "platform/device_quality_database.h"
#include "race/race_event_database.h"
#include "race_scene/race/competitor_manager.h"
#include "support/played_race.h"
#include "ui/stack/scene_load_manager.h"

namespace {

// Whether anything solid of the place stands between two points.
class Sight {
 public:
  // Collects the triangles of the place in world coordinates, three corners in a row for each.
  // They are taken once, so a part that moves later is still tested where it stood. The 1 as
  // fourth coordinate lets the matrix shift the corners as well as turn them.
  Sight() {
    for (const MeshRenderer* part : World::Find("/RaceTrack/Place")->GetAllBelow<MeshRenderer>()) {
      const MeshData& mesh = part->Shape->Data();
      const Matrix4 place = part->Owner()->WorldMatrix();
      for (const std::vector<uint32_t>& corners : mesh.Parts)
        for (const uint32_t corner : corners)
          mCorners.push_back(Vector3(place * Vector4(mesh.Positions[corner], 1)));
    }
  }
  // Tests the line against each triangle. u and v say where its plane is met, measured along two
  // edges, and share how far along the way that is. From z = 0 to z = 10, a wall at z = 4 gives
  // 0.4 and blocks; one at z = 12 gives 1.2 and doesn't.
  bool IsFree(Vector3 from, Vector3 to) const {
    const Vector3 way = to - from;
    for (size_t i = 0; i < mCorners.size(); i += 3) {
      const Vector3 a = mCorners[i], ab = mCorners[i + 1] - a, ac = mCorners[i + 2] - a;
      const Vector3 across = glm::cross(way, ac), side = glm::cross(from - a, ab);
      const float facing = glm::dot(ab, across);
      // The line runs along the triangle, or the triangle has no area; dividing by this would give
      // useless numbers.
      if (std::abs(facing) < 1e-6f) continue;
      const float u = glm::dot(from - a, across) / facing, v = glm::dot(way, side) / facing,
                  share = glm::dot(ac, side) / facing;
      // Touching at either end doesn't count. The sign of facing isn't looked at, so walls block
      // from behind too.
      if (u >= 0 && v >= 0 && u + v <= 1 && share > 0 && share < 1) return false;
    }
    return true;
  }

 private:
  std::vector<Vector3> mCorners;
};

class Airfield : public testing::Test {
 protected:
  void Start(const RaceEventData& event) {
    SceneLoadManager::RaceToShow = "RaceMultiHigh";
    race.TakeCarLike(event);
    race.Start(event);
    ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  }
  // On the way from the last look to this distance, too.
  void LookAt(float metres) {
    // Built at the first look because the place exists only after the race has been loaded.
    if (!mSight) mSight.emplace();
    for (float next = PlayedRace::Car().DistanceTravelled; next < metres;) {
      // Looks every 8 metres and at the end: from 2 to 12 that is at about 10 and at 12.
      next = std::min(next + 8, metres);
      ASSERT_TRUE(race.DriveUntil([=] { return PlayedRace::Car().DistanceTravelled > next; }));
      ExpectFreeSight();
    }
  }
  void ExpectFreeSight() {
    // The aim is 0.9 above the car's position, so that the ground it stands on doesn't count as an
    // obstacle.
    const Vector3 car = CompetitorManager::Instance()->LocalCompetitor()->SceneObject->Position();
    const Vector3 camera = Camera::Main()->Owner()->Position();
    EXPECT_TRUE(mSight->IsFree(camera, car + Vector3(0, 0.9f, 0)))
        << "from " << camera.x << ", " << camera.y << ", " << camera.z;
  }

  PlayedGame game;
  PlayedRace race{game};

 private:
  std::optional<Sight> mSight;
};

TEST_F(Airfield, NothingStandsBetweenTheCamerasAndTheCar) {
  Start(race.FirstLadderRace());
  // The car hasn't moved, so nothing is driven; this builds the sight that the loop below needs.
  LookAt(0);
  for (int shot = 0; PlayedRace::State() == RaceStateEnum::enter; ++shot) {
    game.Wait(0.5f);
    ExpectFreeSight();
    if (shot == 2) game.Picture("Race-airfield");
  }
  LookAt(2);
  game.Picture("Race-airfield-launch");
  LookAt(12);
  game.Picture("Race-airfield-perfect");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().IsUsingNitrous; }));
  game.Wait(0.4f);
  game.Picture("Race-airfield-nitrous");
  LookAt(385);
  game.Picture("Race-airfield-finish");
}

TEST_F(Airfield, ItIsLongEnoughForHalfAMile) {
  race.FirstLadderRace();
  DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName("high");
  const RaceEventData& last =
      RaceEventDatabase::Instance().EventData()->Tier5.LadderEvents.RaceEventGroups.back().RaceEvents.back();
  ASSERT_TRUE(last.IsHalfMile);
  Start(last);
  LookAt(300);
  game.Picture("Race-airfield-high");
  // Half a mile is about 805 metres, so this look is just before the finish.
  LookAt(790);
  game.Picture("Race-airfield-half-mile");
}

TEST_F(Airfield, IsHeardFromWhatMovesThere) {
  // Must exist before the race starts, or sounds begun while loading would be missed.
  const SoundCapture sounds;
  Start(race.FirstLadderRace());
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().DistanceTravelled > 60; }));
  std::set<std::string> heard;
  // Keeps what follows the last slash, "Wind" from "Play Airfield/Wind", and the set drops
  // repeats.
  for (const std::string& post : sounds.Posts())
    if (post.starts_with("Play Airfield/")) heard.insert(post.substr(post.rfind('/') + 1));
  EXPECT_EQ(heard,
            (std::set<std::string>{"Bunting", "GullsAtFinish", "GullsAtStart", "OldPlanes", "Surf", "Wind"}));
}

}  // namespace
