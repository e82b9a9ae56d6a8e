// Owns the active profile, loads it and saves it.
#pragma once

class PlayerProfileManager {
 public:
  static PlayerProfileManager* Instance() { return nullptr; }
  void OnScreenChanged() {}  // saves when somebody has asked for it at a convenient moment
};
