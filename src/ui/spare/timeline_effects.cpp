/*
 * Lets a timeline set off effects that run by themselves. The shake and the sound are started by
 * Play and then left alone, while the particle effect follows the timeline's states: FindEffect
 * looks up the system by name, and Reset, Play, Pause and Unpause pass each change on to it.
 */
#include "ui/spare/timeline_effects.h"

#include "audio/audio_manager.h"
#include "engine/draw/particles.h"
#include "platform/detail_allowed.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/cameras/ui_utils.h"
#include "ui/timelines/anim_controller.h"

COMPONENT(PlayCameraShake)
COMPONENT(PlayTesselEvent)
COMPONENT(PlayParticleEffect)

// ---- A shake

void PlayCameraShake::Play() {
  Shake(UIUtils::FindGUIPerspectiveCamera(), PerspectivePushForce);
  Shake(GUICamera::Instance(), OrthogonalPushForce);
}

void PlayCameraShake::Shake(Component* camera, float force) const {
  if (!camera) return;
  // The perspective and the orthogonal camera each get a shake component of their own, alike but
  // for the push force.
  auto* shake = camera->Add<GUICameraShake>();
  shake->SetCurve(ShakeCurve);
  shake->SetShakingDuration(Length);
  shake->TimeBetweenPushes = TimeBetweenPushes;
  shake->PushForce = force;
}

// ---- A sound

void PlayTesselEvent::Play() {
  if (IsDetailAllowed(MinLodAllowed)) AudioManager::PlaySound(EventName);
}

// ---- Particles

void PlayParticleEffect::FindEffect() {
  // Searches again after a failed search or a changed EffectName; otherwise the reference found
  // before is kept.
  if (mEffect && EffectName == mUsingEffectName) return;
  const Ref<SceneObject> object = FindInHost(EffectName);
  mEffect = object ? object->Get<ParticleSystem>() : nullptr;
  mUsingEffectName = EffectName;
}

void PlayParticleEffect::OnFrame() {
  FindEffect();
  if (mEffect) mEffect->SetPlaybackSpeed(Controller()->SpeedMultiplier);
  Playable::OnFrame();
}

float PlayParticleEffect::GetLength() const {
  // Zero until FindEffect has found the system, so the length is known only after the first frame
  // or Reset.
  return mEffect ? mEffect->Duration : 0;
}

void PlayParticleEffect::Reset() {
  FindEffect();  // a timeline may be played before its first frame
  SetPosition(0);
  Playable::Reset();
  if (!mEffect) return;
  mEffect->Stop();
  mEffect->Owner()->SetActive(false);
}

void PlayParticleEffect::Play() {
  Reset();
  if (!mEffect) return;
  SetState(PlayableState::Playing);
  // Where detail isn't allowed the state is still Playing, but the particles stay off, as Reset
  // left them.
  if (IsDetailAllowed(MinLodAllowed)) mEffect->Owner()->SetActive(true);
}

void PlayParticleEffect::Pause() {
  if (State() != PlayableState::Playing || !mEffect) return;
  SetState(PlayableState::Paused);
  mEffect->Pause();
}

void PlayParticleEffect::Unpause() {
  if (State() != PlayableState::Paused || !mEffect) return;
  SetState(PlayableState::Playing);
  mEffect->Play();
}

void PlayParticleEffect::SetPosition(float position) {
  const bool wasPlaying = State() == PlayableState::Playing;
  Playable::SetPosition(position);
  // While playing, the system keeps its own time; only a position set in another state moves it.
  if (mEffect && !wasPlaying) mEffect->SetTimeInRound(Position());
}
