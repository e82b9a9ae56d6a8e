/*
 * Starts a sound by its event name, or the animation or particles of an object chosen by its index
 * in TriggeredObjects.
 */
#include "ui/timelines/animation_triggers.h"

#include "audio/audio_manager.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"

COMPONENT(AnimationTriggers)

void AnimationTriggers::PlaySound(std::string event) {
  AudioManager::Instance()->PlaySound(event);
}

void AnimationTriggers::PlayAnimation(int object) {
  const Ref animation = TriggeredObjects.at(static_cast<size_t>(object))->Get<Animation>();
  Animation::State* clip = animation->Find();
  if (!clip) return;
  // The clip goes back to its start before it plays, in case it was left partway.
  clip->Time = 0;
  clip->Speed = 1;
  animation->Play();
}

void AnimationTriggers::PlayParticles(int object) {
  TriggeredObjects.at(static_cast<size_t>(object))->Get<ParticleSystem>()->Play();
}
