/*
 * Fades the cover out by lowering its alpha on each frame, then switches its object off.
 */
#include "widgets/loading/fade_quad_load.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"

COMPONENT(FadeQuadLoad)

void FadeQuadLoad::StartFade(float duration) {
  mFadeDuration = duration;
  mFadeTime = 0;
  mFading = true;
  Owner()->SetActive(true);
}

void FadeQuadLoad::OnFrame() {
  if (!mFading) return;
  // The first frames of a new scene are long ones, and would swallow the fade.
  constexpr float kLongestStep = 0.05f;
  // A one-second frame counts as 0.05, so a fade of 0.3 takes several frames. With a delta of 0
  // the fixed step keeps it moving.
  mFadeTime += Time::Delta() > 0 ? std::min(Time::Delta(), kLongestStep) : Time::FixedDelta();
  if (mFadeTime >= mFadeDuration)
    EndFade();
  else
    SetOpacity(1 - mFadeTime / mFadeDuration);
}

void FadeQuadLoad::EndFade() {
  Set(false);
}

void FadeQuadLoad::Reset() {
  Set(true);
}

void FadeQuadLoad::Set(bool shown) {
  SetOpacity(shown ? 1 : 0);
  mFading = false;
  Owner()->SetActive(shown);
}

void FadeQuadLoad::SetOpacity(float opacity) {
  Get<Sprite>()->Tint.A = opacity;
}
