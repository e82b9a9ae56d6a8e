/*
 * Rates a race by the player's performance index minus the opponent's, and gives each rating its
 * text and colour. Rating a race other than a daily battle needs an active profile with a current
 * car.
 */
#include "career/race_event_difficulty.h"

#include <algorithm>

#include "cars/car_rules.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "profile/player_profile.h"
#include "race/race_event_data.h"
#include "texts/localisation_manager.h"

using Rating = RaceEventDifficulty::Rating;

std::string RaceEventDifficulty::GetString(Rating rating) {
  // Indexed by the rating, like the colours below, so both tables must keep the order of the enum.
  static const char* const kTexts[] = {"TEXT_DIFFICULTY_EASY", "TEXT_DIFFICULTY_CHALLENGING",
                                       "TEXT_DIFFICULTY_HARD", "TEXT_DIFFICULTY_EXTREME"};
  return LocalisationManager::Translate(kTexts[static_cast<size_t>(rating)]);
}

Colour RaceEventDifficulty::GetColour(Rating rating) {
  static const Colour kColours[] = {
      {0.47f, 0.53f, 0.6f, 1}, {0.79f, 1, 0.44f, 1}, {1, 0.54f, 0, 1}, {0.7f, 0.102f, 0.102f, 1}};
  return kColours[static_cast<size_t>(rating)];
}

Rating RaceEventDifficulty::GetRating(const RaceEventData& event) {
  if (event.IsDailyBattle()) return Rating::Challenging;
  return GetRatingForPPDeltaIndex(PlayerProfile::Active()->GetCurrentCar()->CurrentPPIndex -
                                  event.AIPerformancePotentialIndex);
}

Rating RaceEventDifficulty::GetRatingForPPDeltaIndex(int deltaIndex) {
  // A lead of 13 is Easy, 12 down to 0 Challenging, -1 to -9 Difficult, and -10 or worse Extreme.
  if (deltaIndex > 12) return Rating::Easy;
  if (deltaIndex >= 0) return Rating::Challenging;
  return deltaIndex >= -9 ? Rating::Difficult : Rating::Extreme;
}
