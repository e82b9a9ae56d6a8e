// Decides whose piece a card gives that holds a piece of a car: preferably one that the player is collecting,
// else the slowest car of the tier that he doesn't have.
//
// The collections are the cars of which the player has some pieces, one for each league: the first tier is
// bronze, the next two are silver, the last two gold. While cards are dealt, what earlier ones give counts
// already.
#pragma once

#include <string>
#include <utility>
#include <vector>

class DerevaduradCarPieceChooser {
 public:
  static std::string GetCarDBKeyForTier(int tier);  // from 1; empty when there is no car left
  static bool AllCarPiecesCompleted();
  static bool AreCarsDisallowedYet();        // no tier has a car left
  static inline std::string OverrideCarKey;  // always this car; for testing
  // The cars of which the player has some pieces, with their number. Leagues: 0 bronze, 1 silver, 2 gold.
  static std::vector<std::pair<std::string, int>> GetCarCollectionForLeague(int league);

  static void BeginDeal();
  static void CountPiece(const std::string& carDBKey);  // a card of this deal gives one
  static void EndDeal() { BeginDeal(); }
};
