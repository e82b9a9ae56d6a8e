// When a debug button is listed.
#pragma once

#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"

class FancyDebugScreen;

class FancyDebugButtonFilter {
 public:
  virtual ~FancyDebugButtonFilter() = default;
  virtual bool PassesFilter() const = 0;
};

class FancyDebugButtonFilterScene : public FancyDebugButtonFilter {
 public:
  explicit FancyDebugButtonFilterScene(SceneLoadManager::Scene scene) : mScene(scene) {}
  bool PassesFilter() const override { return SceneLoadManager::IsIn(mScene); }

 private:
  SceneLoadManager::Scene mScene;
};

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
