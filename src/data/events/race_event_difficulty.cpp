/*
 * Rates how hard a race will be, and gives the text and colour for a rating. Career races compare
 * performance indices, online ones compare the expected time of the player's car with the
 * opponent's. Both need an active profile with a current car, except for daily battles, whose
 * rating is fixed.
 */
#include "data/events/race_event_difficulty.h"

#include <algorithm>

#include "core/text/localisation_manager.h"
#include "data/cars/car_rules.h"
#include "data/events/race_event_data.h"
#include "online/difficulty_manager.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "race/trials/car_performance_index_calculator.h"

using Rating = RaceEventDifficulty::Rating;

std::string RaceEventDifficulty::GetString(Rating rating) {
  // The order must be that of Rating, whose value is the index; the same goes for the colours.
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
  // The difference is the player's index less the opponent's: 13 is easy, 12 and 0 are
  // challenging, -9 is difficult and -10 extreme.
  if (deltaIndex > 12) return Rating::Easy;
  if (deltaIndex >= 0) return Rating::Challenging;
  return deltaIndex >= -9 ? Rating::Difficult : Rating::Extreme;
}

Rating RaceEventDifficulty::ReduceRating(Rating rating) {
  // The lowest rating stays as it is.
  return static_cast<Rating>(std::max(static_cast<int>(rating) - 1, 0));
}

// ---- Online

Rating RaceEventDifficulty::GetDifficultyForDeltaTime(float deltaTime) {
  const DifficultySettingsSet& settings = DifficultyManager::LeagueSettings();
  // The highest threshold is asked first, so the settings must rise from challenging to extreme,
  // or a rating in between is never reached.
  if (deltaTime >= settings.DifficultyRatingExtreme) return Rating::Extreme;
  if (deltaTime >= settings.DifficultyRatingDifficult) return Rating::Difficult;
  return deltaTime >= settings.DifficultyRatingChallenging ? Rating::Challenging : Rating::Easy;
}

float RaceEventDifficulty::GetConsumableTimeBonus() {
  static constexpr std::pair<eCarConsumables, float> kBonuses[] = {{eCarConsumables::EngineTune, 0.15f},
                                                                   {eCarConsumables::Tyre, 0.08f},
                                                                   {eCarConsumables::Nitrous, 0.12f}};
  // Bonuses add up: with all three active it is 0.15 + 0.08 + 0.12 = 0.35 seconds.
  float bonus = 0;
  for (const auto& [consumable, seconds] : kBonuses)
    if (PlayerProfile::Active()->IsConsumableActive(consumable)) bonus += seconds;
  return bonus;
}

// With the fake help of a test, any that fits the car makes a race easy.
static bool DoesHelpCount(const PlayerProfile& player) {
  return player.IsConsumableActive(eCarConsumables::EngineTune) ||
         player.IsConsumableActive(eCarConsumables::Tyre) ||
         (player.IsConsumableActive(eCarConsumables::Nitrous) &&
          player.GetUpgradeLevelFitted(eUpgradeType::NITROUS) >= 1);
}

Rating RaceEventDifficulty::GetOnlineRating(float opponentTime) {
  const PlayerProfile& player = *PlayerProfile::Active();
  const float expected = CarPerformanceIndexCalculator::GetQMTimeForPPIndex(
      CarRules::Current().CarPPData, player.GetCurrentCar()->CurrentPPIndex);
  // A positive difference means that the opponent is quicker than the player's car is expected to
  // be.
  const Rating rating = GetDifficultyForDeltaTime(expected - opponentTime);
  // Here an easy or challenging race turns difficult when no help counts. Harder ones go on to the
  // usual bonus below.
  if (rating <= Rating::Challenging && MultiplayerUtils::FakeAComsumableActive)
    return DoesHelpCount(player) ? Rating::Easy : Rating::Difficult;
  const float bonus = GetConsumableTimeBonus();
  // The bonus shortens the expected time: 12.0 against 11.5 seconds is 0.5 behind, with engine
  // tuning only 0.35. Taking the minimum ensures that help never raises a rating.
  return bonus > 0 ? std::min(rating, GetDifficultyForDeltaTime(expected - opponentTime - bonus)) : rating;
}
