// Pauses the game and goes on with it.
#pragma once

#include "engine/object/time.h"

class PauseGame {
 public:
  static bool isGamePaused() { return Time::Scale() == 0; }
};
