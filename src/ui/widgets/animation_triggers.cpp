/*
 * Plays sounds, animations and particles by event name or by index into TriggeredObjects, whose
 * order therefore has to match the callers' numbers.
 */
#include "ui/widgets/animation_triggers.h"

#include "engine/draw/animation.h"
#include "engine/draw/particles.h"
#include "race_presentation/audio_manager.h"

COMPONENT(AnimationTriggers)

void AnimationTriggers::PlaySound(std::string event) {
  AudioManager::Instance()->PlaySound(event);
}

void AnimationTriggers::PlayAnimation(int object) {
  // A negative index becomes a huge one in the cast, so at() throws for it as it does for one past
  // the end.
  auto* animation = TriggeredObjects.at(static_cast<size_t>(object))->Get<Animation>();
  animation->Find()->Time = 0;
  animation->Find()->Speed = 1;
  animation->Play();
}

void AnimationTriggers::PlayParticles(int object) {
  TriggeredObjects.at(static_cast<size_t>(object))->Get<ParticleSystem>()->Play();
}
