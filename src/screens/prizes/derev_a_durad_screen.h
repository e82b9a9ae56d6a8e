// The cards from which the player draws a prize.
//
// STAND-IN: there is no screen; only what it would be told.
#pragma once

class DerevADuradScreen {
 public:
  static inline bool AwardingMysteryRacerCard = false;  // set by who opens it
};
