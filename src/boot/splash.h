// The opening logos. While they run the game boots, and heavy work is allowed only while nothing moves.
#pragma once

#include "engine/object/component.h"

class Sprite;

class Splash : public Component {
 public:
  CLASS_ENUM(FadeState, fadein, fullon, fadeout, fulloff, waiting)

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void Enter(FadeState state, bool heavyWork);

  std::vector<Ref<SceneObject>> SplashScreens;  // the logos, in their order
  Ref<Sprite> Background, BackgroundBelongsTo;  // a backdrop, and the logo that it comes and goes with

  std::vector<Ref<Sprite>> mLogos;
  size_t mCurrent = 0;
  FadeState mState = FadeState::fadein;
  float mTimer = 0, mFade = 0;

  FIELDS(Component, SplashScreens, Background, BackgroundBelongsTo)
};

// In the scene "Splash": brings the splash's template.
class SplashLoader : public Component {
 private:
  void OnStart() override;
};
