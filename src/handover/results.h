// What a race, or a prize, leaves for the screens that show it.
#pragma once

#include "engine/object/event.h"

struct ResultsHandover {
  bool JustFettledEngines = false;  // the mechanic's tuning was on; the profile writes it for each race

  // The profile writes them for each car that is won piece by piece.
  bool CarWonAlreadyOwned = false;
  int CarWonAlreadyOwnedPP = 0;  // its performance index

  bool PlayingAgain = false;  // the league's screen sets it for another round, and the workshop clears it
};

// What the race asks of its results. Their screen is built while the race loads, so that it comes without a hitch. What
// the race has brought is the player's as he crosses the line, whatever comes before that screen.
enum class ResultsStep { Build, PutAway, Book, Show, Remove };

namespace Handover {
inline ResultsHandover Results;
inline Event<ResultsStep> ResultsScreen;
}  // namespace Handover
