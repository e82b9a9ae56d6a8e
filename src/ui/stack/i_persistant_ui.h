// A part of the UI that stays on the screen across the screens of the frontend. CommonUI tells it what
// happens.
#pragma once

#include "ui/stack/screen_key.h"

class IPersistantUI {
 public:
  virtual ~IPersistantUI() = default;
  virtual void OnScreenChanged(ScreenKey newScreen) = 0;
  virtual void Show(bool show) = 0;
};
