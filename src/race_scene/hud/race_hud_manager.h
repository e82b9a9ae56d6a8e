// What the player sees over the race: gauges, lights and results.
//
// STAND-IN: there is no HUD.
#pragma once

#include "engine/object/object.h"

class RaceHUDManager : public PlainObject {
 public:
  static Ref<RaceHUDManager> Instance() {
    static RaceHUDManager manager;
    return &manager;
  }
  void DestroyHUD() {}
};
