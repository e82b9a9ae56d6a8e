/*
 * Fades a flag in and out and, while WinParticlesEnabled is set, scatters bursts of coloured
 * particles. StartFade sets up a fade, OnFrame moves it on through StepFade, and Show or Hide ends
 * it by putting the state back to None.
 */
#include "race_scene/hud/quibs_flag.h"

#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(QuibsFlag)

void QuibsFlag::OnCreate() {
  Hide();
}

void QuibsFlag::Show() {
  Owner()->SetActive(true);
  SetAlpha(1);
  mState = AnimState::None;
}

void QuibsFlag::Hide() {
  Owner()->SetActive(false);
  WinParticlesEnabled = false;
  mState = AnimState::None;
}

void QuibsFlag::FadeIn(float duration, float delay) {
  mParticleEmitTimer = 0;
  StartFade(AnimState::FadeIn, 0, duration, delay);
}

void QuibsFlag::FadeOut(float duration, float delay) {
  StartFade(AnimState::FadeOut, mAlpha, duration, delay);
}

void QuibsFlag::StartFade(AnimState state, float from, float duration, float delay) {
  Owner()->SetActive(true);
  mState = state;
  mStartAlpha = from;
  mDuration = duration;
  // With a delay of 0.5 and a duration of 2, progress reaches 0.5 after 1.5 seconds.
  mTimer = -delay;
  StepFade(0);
}

void QuibsFlag::OnFrame() {
  if (mState != AnimState::None) StepFade(Time::Delta());
  if (WinParticlesEnabled) StepParticles();
}

void QuibsFlag::StepFade(float seconds) {
  mTimer += seconds;
  const bool fadesIn = mState == AnimState::FadeIn;
  // Testing for the end first keeps a duration of 0 from being divided by.
  const float progress = mTimer >= mDuration ? 1 : mTimer > 0 ? mTimer / mDuration : 0;
  SetAlpha(Lerp(mStartAlpha, fadesIn ? 1.0f : 0.0f, EaseCurve.At(progress)));
  if (mTimer >= mDuration) fadesIn ? Show() : Hide();
}

void QuibsFlag::StepParticles() {
  mParticleEmitTimer += Time::Delta();
  if (mParticleEmitTimer < ParticleEmitFrequency) return;
  // Subtracting keeps the surplus time, so bursts hold their average pace; after a long frame the
  // missed ones follow one per frame.
  mParticleEmitTimer -= ParticleEmitFrequency;
  const Vector3 place{GameRandom().Range(-0.5f, 0.5f) * GUICamera::ScreenWorldWidth(),
                      GameRandom().Range(-0.5f, 0.5f) * GUICamera::ScreenWorldHeight(), 5};
  WinParticles->Owner()->SetPosition(GUICamera::Instance()->Owner()->Position() + place);
  for (int i = 0; i < ParticleEmitCount; ++i) {
    // Particles are emitted singly so that each can draw its own colour.
    WinParticles->StartColour = GameRandom().Pick(ParticleColours);
    WinParticles->Emit(1);
  }
}

void QuibsFlag::SetAlpha(float alpha) {
  mAlpha = alpha;
  FlagRenderer->OwnMaterial()->SetColour("_Tint", {1, 1, 1, alpha});
}
