// The player's level, and the way to the next one, at the top of the screen.
//
// STAND-IN: nothing is shown.
#pragma once

class XPStats {
 public:
  void Show(bool /*show*/) {}
  void SetToCurrentKnown() {}
  void XPLockedState(bool /*locked*/) {}
  void LevelUpLockedState(bool /*locked*/) {}
};
