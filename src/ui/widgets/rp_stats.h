// The player's respect points, at the top of the screen.
#pragma once

class RPStats {
 public:
  void SetRP(int /*rp*/) {}
};
