// When a debug button is listed.
#pragma once

#include "ui/stack/scene_load_manager.h"

class FancyDebugScreen;

class FancyDebugButtonFilter {
 public:
  virtual ~FancyDebugButtonFilter() = default;
  // Must hold for every filter of a button before IsVisible() lists it.
  virtual bool PassesFilter() const = 0;
};

class FancyDebugButtonFilterScene : public FancyDebugButtonFilter {
 public:
  explicit FancyDebugButtonFilterScene(SceneLoadManager::Scene scene) : mScene(scene) {}
  // Looked up at each call, so the answer follows a change of scene.
  bool PassesFilter() const override { return SceneLoadManager::IsIn(mScene); }

 private:
  SceneLoadManager::Scene mScene;
};
