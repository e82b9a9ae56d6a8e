// The chequered flag that covers the picture after the finish, with confetti for a winner.
#pragma once

#include "core/singleton.h"
#include "engine/base/curve.h"

class ParticleSystem;
class Renderer;

class QuibsFlag : public LastMade<QuibsFlag> {
 public:
  // These two cut a fade short.
  void Show();
  void Hide();
  void FadeIn(float duration, float delay);   // from transparent
  void FadeOut(float duration, float delay);  // from how it is now

  bool WinParticlesEnabled = false;

 private:
  enum class AnimState { None, FadeIn, FadeOut };

  void OnCreate() override;
  void OnFrame() override;

  void StartFade(AnimState state, float from, float duration, float delay);
  void StepFade(float seconds);
  void StepParticles();
  void SetAlpha(float alpha);

  Ref<Renderer> FlagRenderer;
  Curve EaseCurve = Curve::EaseInOut(0, 0, 1, 1);
  Ref<ParticleSystem> WinParticles;
  float ParticleEmitFrequency = 0.25f;  // seconds between two bursts
  int ParticleEmitCount = 10;
  std::vector<Colour> ParticleColours{Colours::White};

  AnimState mState = AnimState::None;
  float mAlpha = 1, mStartAlpha = 0, mDuration = 0;
  float mTimer = 0;  // below 0 during the delay
  float mParticleEmitTimer = 0;

  FIELDS(Component, FlagRenderer, EaseCurve, WinParticles, ParticleEmitFrequency, ParticleEmitCount,
         ParticleColours)
};
