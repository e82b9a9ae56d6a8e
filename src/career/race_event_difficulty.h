// How hard a race will be for the player's car.
#pragma once

#include <string>

#include "engine/base/colour.h"
#include "engine/base/reflect.h"

class RaceEventData;

class RaceEventDifficulty {
 public:
  CLASS_ENUM(Rating, Easy, Challenging, Difficult, Extreme)

  static std::string GetString(Rating rating);
  static Colour GetColour(Rating rating);

  static Rating GetRating(const RaceEventData& event);
  // By how many points of the index the player's car is better.
  static Rating GetRatingForPPDeltaIndex(int deltaIndex);
  static Rating ReduceRating(Rating rating);
};
