// All buttons of the debug menu, in the order in which it lists them.
#pragma once

#include "debug/menu/fancy_debug_button.h"
#include "ui/stack/screen_key.h"

std::vector<std::shared_ptr<FancyDebugButton>> MakeFancyDebugButtons();

// Fills the action list with a button for each screen.
class FancyDebugButtonSelectScreen : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel() override;
  static std::vector<ScreenKey> FindScreens();  // by name
};
