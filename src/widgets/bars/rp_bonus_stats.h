// The bubble at the top of the screen that says how much more respect the player earns at the moment.
//
// STAND-IN: nothing is shown.
#pragma once

class RPBonusStats {
 public:
  void SetRPMultiplier(float /*perCent*/, bool /*animate*/) {}
};
