/*
 * Carries out what a clip's event asks for: a sound by its name, or the animation or particles of
 * the listed object at the given index. at() throws for an index outside the list, negative ones
 * included.
 */
#include "ui/spare/animation_triggers.h"

#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"

COMPONENT(AnimationTriggers)

void AnimationTriggers::PlaySound(std::string event) {
  AudioManager::PlaySound(event);
}

void AnimationTriggers::PlayAnimation(int object) {
  const Ref animation = TriggeredObjects.at(static_cast<size_t>(object))->Get<Animation>();
  if (animation->Find()) AnimationUtils::PlayAnim(animation);
}

void AnimationTriggers::PlayParticles(int object) {
  TriggeredObjects.at(static_cast<size_t>(object))->Get<ParticleSystem>()->Play();
}
