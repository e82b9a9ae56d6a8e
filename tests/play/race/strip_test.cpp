/*
 * Drives whole races on the strip and checks what the track shows on the way. A PlayedRace works
 * on a PlayedGame, takes a car like the event's before the start, then drives until a state or a
 * condition is reached, so the checks rest on the waits before them. One test follows the start
 * tree through its countdown and measures where the finish stands; the other restarts a race under
 * way and waits for sparks.
 */
#include "cars/physics/car_physics.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/particles.h"
#include "engine/object/world.h"
#include "race/race_event_data.h"
#include "race_scene/effects/car_sparks.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/strip/start_tree.h"
#include "support/played_race.h"
#include "visuals/car/car_visuals.h"

namespace {

// Those of the player's lane.
std::string LitLamps() {
  // A lamp counts as lit only at full alpha. Cutting the five letters of "Right" turns
  // "Amber1Right" into "Amber1 ".
  std::string lit;
  for (const SceneObject* lamp : StartTree::Instance()->Owner()->Children())
    if (lamp->Name().ends_with("Right") && lamp->Get<MeshRenderer>()->Tint.A == 1)
      lit += lamp->Name().substr(0, lamp->Name().size() - 5) + " ";
  return lit;
}

TEST(StripInARace, CountsDownOnItsTreeAndEndsWhereTheRaceDoes) {
  PlayedGame game;
  PlayedRace race(game);
  RaceEventData event = race.FirstLadderRace();
  event.IsHalfMile = true;
  race.TakeCarLike(event);
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));

  std::vector<std::string> seen;
  ASSERT_TRUE(race.DriveUntil([&] {
    // Only changes are kept, so a pattern that holds for many frames is listed once.
    if (seen.empty() || seen.back() != LitLamps()) seen.push_back(LitLamps());
    return PlayedRace::State() == RaceStateEnum::race;
  }));
  EXPECT_EQ(seen, (std::vector<std::string>{"PreStage Stage ", "PreStage Stage Amber1 ",
                                            "PreStage Stage Amber1 Amber2 ",
                                            "PreStage Stage Amber1 Amber2 Amber3 ", "Green "}));
  const CarVisuals& car = *CompetitorManager::Instance()->LocalCompetitor()->CarVisuals;
  // Half a mile is about 804.65 metres; the finish stands farther off by the reach of the car's
  // body in front of its origin.
  EXPECT_NEAR(World::Find("/RaceTrack/Finish")->Position().z, 804.65f + car.BodyBounds().Max.z, 0.05);
}

TEST(StripInARace, SparksFlyFromTheStartAgainAfterARestart) {
  PlayedGame game;
  PlayedRace race(game);
  race.TakeCarLike(race.FirstLadderRace());
  race.Start(race.FirstLadderRace());
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().DistanceTravelled > 300; }));

  RaceController::Instance()->ResetRace();
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  const Ref sparks = World::FindFirst<CarSparks>()->Get<ParticleSystem>();
  ASSERT_TRUE(race.DriveUntil([&] { return sparks->Count() > 0; }));
  EXPECT_GT(PlayedRace::Car().DistanceTravelled, 20);
  EXPECT_LT(PlayedRace::Car().DistanceTravelled, 120);
}

}  // namespace
