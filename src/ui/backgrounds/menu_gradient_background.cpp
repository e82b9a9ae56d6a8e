/*
 * Puts one of two pictures into the sprite beside it and colours it. Tint and brightness are
 * stored apart, and Update combines them whenever either changes. Show and Hide stop a running
 * fade before they touch the sprite.
 */
#include "ui/backgrounds/menu_gradient_background.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"

COMPONENT(MenuGradientBackground)

void MenuGradientBackground::OnCreate() {
  mSprite = Get<Sprite>();
  Hide();
}

void MenuGradientBackground::Show(bool plain) {
  StopRoutine("Fade");
  mSprite->Picture = plain ? Plain : Strip;
  SetColour(Tint);
  mSprite->SetShown(true);
}

void MenuGradientBackground::Hide() {
  StopRoutine("Fade");
  mSprite->SetShown(false);
}

void MenuGradientBackground::SetColour(Colour tint) {
  mTint = tint;
  Update();
}

void MenuGradientBackground::SetFade(float brightness) {
  mBrightness = brightness;
  Update();
}

void MenuGradientBackground::Update() {
  // The alpha is put back, so that darkening leaves the transparency alone.
  mSprite->Tint = (mTint * mBrightness).WithAlpha(mTint.A);
}

Routine MenuGradientBackground::Fade(float toAlpha, float seconds, float delay) {
  mSprite->SetShown(true);
  // A fade to 1 starts from 0 and a fade to 0 from 1, whatever the alpha was before.
  SetColour(mTint.WithAlpha(1 - toAlpha));
  if (delay > 0) co_await Seconds{delay};
  for (float passed = Time::Delta(); passed < seconds; passed += Time::Delta()) {
    SetColour(mTint.WithAlpha(Lerp(1 - toAlpha, toAlpha, EaseCurve.At(passed / seconds))));
    co_await NextFrame{};
  }
  SetColour(mTint.WithAlpha(toAlpha));
  mSprite->SetShown(toAlpha > 0);
}
