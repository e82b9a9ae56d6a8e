// Frees memory at the moments when nobody notices.
#pragma once

#include "ui/screen_id.h"

class CleanDownManager {
 public:
  static CleanDownManager* Instance() {
    static CleanDownManager manager;
    return &manager;
  }
  void OnScreenPopped(ScreenID /*old*/, ScreenID /*next*/) {}
};
