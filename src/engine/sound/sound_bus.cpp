#include "engine/sound/sound_bus.h"

#include "engine/base/maths.h"

namespace {

// From 0 to 1 over t, and at `middle` halfway.
float Bend(float t, float middle) {
  middle = Clamp(middle, 0.01f, 0.99f);
  return t / ((1 / middle - 2) * (1 - t) + 1);
}

}  // namespace

void SoundBus::FadeTo(float target, float seconds, float curve) {
  // Somebody who asks again in every frame must not start the fade anew each time.
  if (target == mFadeTo && seconds == mFadeLength && seconds > 0) return;
  mFadeFrom = mFade;
  mFadeTo = target;
  mFadeLength = seconds;
  mFadeTime = 0;
  mFadeCurve = curve;
  if (seconds <= 0) mFade = target;
}

void SoundBus::Advance(float seconds) {
  if (mFade != mFadeTo) {
    mFadeTime += seconds;
    const float t = mFadeLength > 0 ? Clamp01(mFadeTime / mFadeLength) : 1.0f;
    mFade = t >= 1 ? mFadeTo : mFadeFrom + (mFadeTo - mFadeFrom) * Bend(t, mFadeCurve);
  }
  const float own = mMuted ? 0 : std::max(mVolume, 0.0f) * mFade;
  mHeardVolume = own * (mParent ? mParent->mHeardVolume : 1);
  mHeardPitch = mPitch * (mParent ? mParent->mHeardPitch : 1);
}
