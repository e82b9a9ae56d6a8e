// Switches between the frontend and a race.
#pragma once

#include "core/singleton.h"

class SceneLoadManager : public Singleton<SceneLoadManager> {
 public:
  CLASS_ENUM(Scene, Frontend, Race, Loading)

  Scene CurrentScene() const { return mCurrentScene; }

 protected:
  Scene mCurrentScene = Scene::Frontend;
};
