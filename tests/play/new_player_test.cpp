// A new player's way, from an empty data folder on.
#include <gtest/gtest.h>

#include "profile/player_profile.h"
#include "support/played_career.h"

namespace {

using enum ObjectiveEnum;

// Plays a new career until the current objective reaches a threshold, taking a picture at each
// check, numbered from 00; setting VEXA_TRACE, whatever its value, makes CrewRaceFirst the
// threshold.
TEST(NewPlayer, IsLedToHisFirstCrewRaceAndHisFirstUpgrade) {
  PlayedGame game(Guidance::Followed);
  PlayedCareer somebody(game);
  somebody.TakesFreeLivery = false;
  int n = 0;
  ASSERT_TRUE(somebody.PlayUntil(
      [&] {
        game.Picture(Format("{0:00}", n++));
        return Ask::CurrentObjective() >= (std::getenv("VEXA_TRACE") ? CrewRaceFirst : RegulationRaces);
      },
      120))
      << PlayedCareer::Where();
}

}  // namespace
