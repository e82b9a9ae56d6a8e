// Offers upgrades for a car that the player has won and owns already.
#pragma once

struct SportsPackScreen {
  static inline bool CarWonAlreadyOwned = false;
  static inline int CarWonAlreadyOwnedPP = 0;  // its performance index
};
