// Every control that he comes by does what it promises when he clicks it, once, and nothing else takes the click.
#include <gtest/gtest.h>

#include "support/curious_player.h"
#include "support/played_career.h"
#include "support/played_race.h"
#include "support/played_road.h"
#include "ui/stack/screens/system_screens.h"

namespace {

// A copy of the game can't go on with the driver's drawing, and no pictures are taken here.
const int kDrawsNothing = unsetenv("VEXA_PICTURES");

TEST(Clicks, DoWhatIsPromisedOnTheWholeRoad) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  PlayedGame game(computer);
  const CuriousPlayer somebody(game);
  EXPECT_TRUE(PlayedRoad(game).Walk()) << PlayedCareer::Where();
  EXPECT_GT(somebody.Clicked, 50);
}

TEST(Clicks, DoWhatIsPromisedInTheLessons) {
  PlayedGame game(Guidance::Followed);
  const CuriousPlayer somebody(game);
  EXPECT_TRUE(PlayedCareer(game).PlayTo(ObjectiveEnum::FirstCrewRaceResult, 60)) << PlayedCareer::Where();
  EXPECT_GT(somebody.Clicked, 50);
}

TEST(Clicks, DoWhatIsPromisedInAPause) {
  PlayedGame game;
  PlayedRace race(game);
  race.Start(race.FirstLadderRace());
  CuriousPlayer somebody(game);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  somebody.LookAround();
  EXPECT_GE(somebody.Clicked, 3);
}

}  // namespace
