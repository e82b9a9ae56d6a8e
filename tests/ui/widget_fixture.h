// The game's own UI templates under the cameras of the UI.
#pragma once

#include <gtest/gtest.h>

#include "engine/kit/sprite.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"
#include "ui/controls/ui_cache_manager.h"

class Widgets : public testing::Test {
 protected:
  Widgets() {
    LocalisationManager::OnAssetSystemLoad();
    BuildTemplate("UI");
    mRoot = new SceneObject("Root");
    mRoot->SetLayerOfAll("GUI");
  }
  template <class T>
  T* Build(std::string_view path) {
    const Ref<SceneObject> object = BuildTemplate(path, mRoot);
    // The constructor set the layer before this object existed, so the new branch needs it too. T
    // has to sit on the template's root.
    object->SetLayerOfAll("GUI");
    return object->Get<T>();
  }
  static bool IsShown(const SceneObject* below, std::string_view name) {
    return below->FindBelow(name)->IsActive();
  }

  // Constructed before the constructor's body runs, which builds its objects in this game.
  TestGame mGame;
  SceneObject* mRoot;
};
