// Dips the picture to a colour and back: a sprite over the whole screen, in front of the scene and behind the
// screens.
//
//   FadeQuad::Instance()->FadeTo(0, 0, 0, 1, 0.25f, {this, &Garage::OnDark});
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"

class FadeQuad : public Component {
 public:
  static Ref<FadeQuad> Instance();  // that of the scene, built when it is first asked for

  // From the colour that was asked for last, even if that was never reached. The callback is kept, and runs at
  // each completion until the next fade.
  void FadeTo(float r, float g, float b, float a, float duration, Callback<> callback = {});
  void SetColor(float r, float g, float b, float a);  // at once, and without the callback
  Colour GetCurrentColor() const;
  bool Completed() const { return mCompleted; }
  void CompleteCurrent();
  static Routine FadeToBlack(float duration = 0.3f);  // ends when it is black

 private:
  void OnFrame() override;
  void Show(const Colour& colour);

  Curve animCurve = Curve::EaseInOut(0, 0, 1, 1);

  Colour mStartColor, mEndColor{0, 0, 0, 1};
  float mDuration = 0, mTime = 0;
  Callback<> mCallback;
  bool mCompleted = true;

  FIELDS(Component, animCurve)
};
