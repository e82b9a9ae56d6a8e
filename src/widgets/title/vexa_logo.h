// The title of the game: the edition's word rises to its place below the product's.
#pragma once

#include "engine/object/component.h"

class VexaLogo : public Component {
 public:
  // Shared by all logos. The screen that shows one sets it and moves it on; without a UI camera the logo
  // does.
  static inline float AnimTime = 0;
  static constexpr float TotalTime = 0.75f;

  void MakeStatic(float scale);  // in place at once

 private:
  void OnStart() override { OnFrame(); }
  void OnFrame() override;
  void OnDestroy() override;

  Ref<SceneObject> Vexa, Ostrel;
  bool mAnimating = true, mPlayedSound = false;

  FIELDS(Component, Vexa, Ostrel)
};
