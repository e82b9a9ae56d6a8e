// What the player sees over the race: gauges, lights and results.
#pragma once

class RaceHUDManager {
 public:
  static RaceHUDManager* Instance() {
    static RaceHUDManager manager;
    return &manager;
  }
  void DestroyHUD() {}
};
