// The chain of objectives that guides a new player.
#pragma once

#include "ui/screen_id.h"

class ObjectiveManager {
 public:
  static ObjectiveManager* Instance() {
    static ObjectiveManager manager;
    return &manager;
  }
  void ScreenHasChanged(ScreenID /*id*/) {}
  bool IsNewPlayer() const { return false; }  // still at the first objective
};
