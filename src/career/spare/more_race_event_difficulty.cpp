// A step easier.
// Would be used by whatever helps the player in a race, to show that it does.
#include "career/race_event_difficulty.h"

RaceEventDifficulty::Rating RaceEventDifficulty::ReduceRating(Rating rating) {
  return static_cast<Rating>(std::max(static_cast<int>(rating) - 1, 0));
}
