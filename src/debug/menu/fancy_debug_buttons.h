// All buttons of the debug menu, in the order in which it lists them.
#pragma once

#include "debug/menu/fancy_debug_button.h"

std::vector<std::shared_ptr<FancyDebugButton>> MakeFancyDebugButtons();

// Fills the action list with a button for each screen.
class FancyDebugButtonSelectScreen : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel() override;
  static std::vector<ScreenKey> FindScreens();  // by name
};

// A way to one screen from home, for whoever works on it: add one to the table.
class FancyDebugButtonJumpToScreen : public FancyDebugButton {
 public:
  explicit FancyDebugButtonJumpToScreen(ScreenKey screen);
  void OnPressed() override { VexaScreenManager::Instance()->PushScreen(mScreen); }

 private:
  ScreenKey mScreen;
};
