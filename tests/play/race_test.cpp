/*
 * Plays one ladder race from loading to rewards, taking pictures on the way, and checks that good
 * driving wins it. The waits follow the order of the race: launch, nitrous, third gear, end,
 * result. Each must be reached before the next is waited for, and the results are read only once
 * the rewards screen is up.
 */
#include "race/physics/car_physics.h"
#include "race/race_results_tracker.h"
#include "support/played_race.h"

namespace {

TEST(Race, IsWonByDrivingWell) {
  PlayedGame game;
  PlayedRace race(game);
  const RaceEventData& event = race.FirstLadderRace();
  race.TakeCarLike(event);
  race.Start(event);
  game.Step(3);
  game.Picture("Race-loading");
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1.5f);
  game.Picture("Race-intro");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::precountdown));
  game.Wait(1.2f);
  game.Picture("Race-grid");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().SpeedMileStoneTimer.CurrentTime() > 0.4f; }));
  game.Picture("Race-launch");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().IsUsingNitrous; }));
  game.Wait(0.5f);
  game.Picture("Race-nitrous");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().GearBox.CurrentGear == 3; }));
  game.Wait(0.2f);
  game.Picture("Race-shift");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::end));
  game.Wait(0.9f);
  game.Picture("Race-won");
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::RaceRewards);

  const RaceResultsData& you = *RaceResultsTracker::You();
  EXPECT_TRUE(you.IsWinner);
  EXPECT_LT(you.RaceTime, RaceResultsTracker::Them->RaceTime);
  EXPECT_TRUE(you.GreatLaunch);
  EXPECT_TRUE(you.UsedNitrous);
  // Holds only if the car goes up one gear at a time from first and never back: finishing in
  // fourth means three changes.
  EXPECT_EQ(you.NumberOfChanges, you.FinishGear - 1);
  EXPECT_EQ(you.NumberOfOptimalChanges, you.NumberOfChanges);

  game.Tap("NextButton");
  EXPECT_TRUE(race.ReachFrontend());
}

}  // namespace
