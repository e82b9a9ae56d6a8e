// A button that leads to one screen, and the filters that list a button only at some of them.
// Would be used by the list of the debug menu, in a row for a screen that is being worked on.
#pragma once

#include "debug/menu/fancy_debug_button.h"
#include "ui/stack/vexa_screen_manager.h"

// While this screen lies under the menu.
class FancyDebugButtonFilterScreenID : public FancyDebugButtonFilter {
 public:
  explicit FancyDebugButtonFilterScreenID(ScreenKey screen) : mScreen(screen) {}
  bool PassesFilter() const override {
    return VexaScreenManager::Instance()->IsNominalPreviousScreen(mScreen);
  }

 private:
  ScreenKey mScreen;
};

class FancyDebugButtonFilterNoScreenID : public FancyDebugButtonFilter {
 public:
  explicit FancyDebugButtonFilterNoScreenID(ScreenKey screen) : mScreen(screen) {}
  bool PassesFilter() const override { return !VexaScreenManager::Instance()->IsScreenOnStack(mScreen); }

 private:
  ScreenKey mScreen;
};

class FancyDebugButtonFilterConditional : public FancyDebugButtonFilter {
 public:
  explicit FancyDebugButtonFilterConditional(bool passes) : mPasses(passes) {}
  bool PassesFilter() const override { return mPasses; }

 private:
  bool mPasses;
};

// A way to one screen from home, for whoever works on it: add one to the table.
class FancyDebugButtonJumpToScreen : public FancyDebugButton {
 public:
  explicit FancyDebugButtonJumpToScreen(ScreenKey screen);
  void OnPressed() override { VexaScreenManager::Instance()->PushScreen(mScreen); }

 private:
  ScreenKey mScreen;
};
