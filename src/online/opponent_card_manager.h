// The cards of the rivals among whom the player chooses online.
//
// STAND-IN: there are none.
#pragma once

class OpponentCardManager {
 public:
  static inline bool MysteryRacerShown = false, MysteryRacerIgnored = false;
};
