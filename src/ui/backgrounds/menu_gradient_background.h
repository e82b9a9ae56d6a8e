// The picture behind screens without a scene. A FullScreenSprite beside it keeps it as large as the screen.
#pragma once

#include "engine/base/curve.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Sprite;

class MenuGradientBackground : public Component {
 public:
  // The strip at night, or a plain gradient to be coloured. Both start in the tint of the template.
  void Show(bool plain);
  void Hide();
  void SetColour(Colour tint);
  void SetFade(float brightness);

  void FadeIn(float seconds, float delay) { StartRoutine(Fade(1, seconds, delay), "Fade"); }
  void FadeOut(float seconds, float delay) {
    StartRoutine(Fade(0, seconds, delay), "Fade");
  }  // then hides it

 private:
  void OnCreate() override;
  Routine Fade(float toAlpha, float seconds, float delay);
  void Update();

  Asset<Texture> Strip, Plain;
  Colour Tint = Colours::White;
  Curve EaseCurve = Curve::EaseInOut(0, 0, 1, 1);

  Ref<Sprite> mSprite;
  Colour mTint;
  float mBrightness = 1;

  FIELDS(Component, Strip, Plain, Tint, EaseCurve)
};
