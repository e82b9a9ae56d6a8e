// Says that a scene is shown, without loading one. A test that adds it has COMPONENT(PretendedScenes), too.
#pragma once

#include "ui/stack/scene_load_manager.h"

class PretendedScenes : public SceneLoadManager {
 public:
  void BeIn(Scene scene) { mCurrentScene = scene; }
};
