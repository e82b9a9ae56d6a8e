/*
 * Plays both lessons through from their start, steered by the mouse alone.
 */
#include "guidance/ingame_tutorial.h"
#include "handover/race.h"
#include "support/played_lessons.h"

TEST(Lessons, ArePlayedByMouseAlone) {
  PlayedGame game;
  PlayedLessons lessons(game, PlayedRace::Mouse);
  lessons.Start();
  EXPECT_TRUE(lessons.DriveBoth());
}
