// The pieces of a timeline that move nothing themselves: a shake of the cameras, a sound, and particles.
// Would be used by timelines in templates, through the triggers of more_chainable_trigger.h.
#pragma once

#include "engine/base/curve.h"
#include "platform/car_quality_settings.h"
#include "ui/timelines/playable.h"

class ParticleSystem;

class PlayCameraShake : public Playable {
 public:
  float GetLength() const override { return Length; }
  void Play() override;

 private:
  void Shake(Component* camera, float force) const;

  float Length = 0.75f, TimeBetweenPushes = 0.1f;
  float PerspectivePushForce = 2, OrthogonalPushForce = 1.2f;
  Curve ShakeCurve;  // how strong, over its seconds

  FIELDS(Playable, Length, TimeBetweenPushes, PerspectivePushForce, OrthogonalPushForce, ShakeCurve)
};

// Posts a sound event.
class PlayTesselEvent : public Playable {
 public:
  float GetLength() const override { return 0; }
  void Play() override;

  SoundName EventName;
  EnvShaderLOD MinLodAllowed = EnvShaderLOD::Low;

  FIELDS(Playable, EventName, MinLodAllowed)
};

// Switches on a particle system below the host, which is off until then.
class PlayParticleEffect : public Playable {
 public:
  float GetLength() const override;
  void Reset() override;
  void Play() override;
  void Pause() override;
  void Unpause() override;
  void SetPosition(float position) override;

  std::string EffectName;
  EnvShaderLOD MinLodAllowed = EnvShaderLOD::Low;

 private:
  void OnFrame() override;
  void FindEffect();

  Ref<ParticleSystem> mEffect;
  std::string mUsingEffectName;

  FIELDS(Playable, EffectName, MinLodAllowed)
};
