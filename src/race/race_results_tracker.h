// Results of this session: the last race of the player and of his opponent, the player's race before, and his
// best values over races that can be compared: same car with the same parts, same distance. A car that was lent to
// him is not his own.
#pragma once

#include <memory>
#include <string>

#include "race/race_results_data.h"

class RaceResultsTracker {
 public:
  using Result = std::shared_ptr<RaceResultsData>;

  static const Result& You() { return sYou; }
  static bool HasWon() { return sYou && sYou->IsWinner; }
  static void SetYou(Result result);  // null forgets all but the opponent's
  static void NullTrackingData();

  static inline Result Them;  // null after a race without an opponent
  static inline Result Last;
  static inline Result Best, LastBest;  // LastBest: as it stood before the last race

 private:
  static void NullResultTrackingDataIfNeeded();

  static inline Result sYou;
  static inline std::string sCarUsedToSetBest;
  static inline bool sWasBestHalfMile = false, sWasDailyRace = false;
};
