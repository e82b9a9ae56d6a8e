// Boots the game, and holds the objects that live as long as it does.
#pragma once

#include "engine/object/component.h"

class VexaInitialisation : public Component {
 public:
  static VexaInitialisation& Instance();  // made, with its object "Persistence", when it is first asked for

  void Persist(SceneObject* object);

  // The engine's settings when the boot began, to which each race returns.
  static inline float timeScale = 1, fixedDeltaTime = 0.02f;

 private:
  void OnAppPause(bool paused) override;
};
