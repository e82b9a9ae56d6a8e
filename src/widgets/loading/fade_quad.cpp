/*
 * Fades one full-screen sprite between colours: FadeTo sets the goal, OnFrame moves towards it and
 * CompleteCurrent ends it.
 */
#include "widgets/loading/fade_quad.h"

#include "engine/kit/sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"

COMPONENT(FadeQuad)

Ref<FadeQuad> FadeQuad::Instance() {
  static Ref<FadeQuad> instance;
  // The reference is tested each time, so a new quad is built when the old one has gone.
  if (instance) return instance;
  instance = BuildTemplate("Loading/FadeQuad")->Get<FadeQuad>();
  instance->Get<Sprite>()->SetEnabled(false);
  return instance;
}

void FadeQuad::FadeTo(float r, float g, float b, float a, float duration, Callback<> callback) {
  mCompleted = false;
  // The old goal becomes the start, in one step with setting the new one.
  mStartColor = std::exchange(mEndColor, {r, g, b, a});
  mCallback = std::move(callback);
  mDuration = duration;
  mTime = 0;
  Show(mStartColor);
  // Completing at once keeps a zero duration out of the division in OnFrame.
  if (duration == 0) CompleteCurrent();
}

Routine FadeQuad::FadeToBlack(float duration) {
  Instance()->FadeTo(0, 0, 0, 1, duration);
  co_await Until([] { return Instance()->Completed(); });
}

void FadeQuad::OnFrame() {
  if (mCompleted) return;
  mTime += Time::Delta();
  if (mTime > mDuration)
    CompleteCurrent();
  else
    Show(Lerp(mStartColor, mEndColor, animCurve.At(mTime / mDuration)));
}

void FadeQuad::CompleteCurrent() {
  // Set before the callback, so a fade that the callback starts stays running.
  mCompleted = true;
  Show(mEndColor);
  mCallback();
}

void FadeQuad::SetColor(float r, float g, float b, float a) {
  mEndColor = {r, g, b, a};
  mCompleted = true;
  Show(mEndColor);
}

Colour FadeQuad::GetCurrentColor() const {
  return Get<Sprite>()->Tint;
}

void FadeQuad::Show(const Colour& colour) {
  const Ref sprite = Get<Sprite>();
  sprite->Tint = colour;
  sprite->SetEnabled(colour.A != 0);
}
