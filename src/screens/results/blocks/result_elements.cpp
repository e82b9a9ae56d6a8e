/*
 * Gives clips two methods to call: one plays a group of particle systems, the other sounds a
 * medal's landing.
 */
#include "screens/results/blocks/result_elements.h"

#include "audio/audio_manager.h"
#include "engine/draw/particles.h"

COMPONENT(RaceRewardsTriggerParticles)
COMPONENT(RaceRewardAudioTriggers)

void RaceRewardsTriggerParticles::PlayNestedParticleSystems() {
  // Without a particle system nothing happens.
  if (const Ref first = Owner()->GetBelow<ParticleSystem>())
    for (ParticleSystem* nested : first->Owner()->GetAllBelow<ParticleSystem>()) nested->Play();
}

void RaceRewardAudioTriggers::PlayAudioMedalHit() {
  AudioManager::PlaySound(AudioEvent::Reward_MedalHit);
}
