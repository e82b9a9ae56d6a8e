// Small questions about online races.
#pragma once

class MultiplayerUtils {
 public:
  static inline bool GarageInMultiplayerMode = false;  // the player is choosing a car for them
  static inline bool FakeAComsumableActive = false;    // for testing
  static bool IsServerUnavailable() { return false; }
};
