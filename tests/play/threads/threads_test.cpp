// The running game with its background work on other threads. With --sanitize-threads, ./check looks for races there.
#include <gtest/gtest.h>

#include "support/played_career.h"
#include "support/played_road.h"

TEST(Threads, RunBesideTheWholeRoad) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  PlayedGame game(computer);
  game.WorkBeside();
  ASSERT_TRUE(PlayedRoad(game).Walk()) << PlayedCareer::Where();
}
