// The player's respect points, at the top of the screen.
//
// STAND-IN: nothing is shown.
#pragma once

class RPStats {
 public:
  void SetRP(int /*rp*/) {}
};
