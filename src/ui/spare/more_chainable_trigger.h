// More of what chainable_trigger.h has, for content to come: no template uses them yet.
#pragma once

#include "ui/timelines/anim_element.h"
#include "ui/timelines/chainable_trigger.h"
#include "ui/timelines/timeline_effects.h"

class TriggerCameraShake : public ChainableTrigger {
 public:
  Playable* Piece() const override { return CameraShake; }
  Ref<PlayCameraShake> CameraShake;

  FIELDS(ChainableTrigger, CameraShake)
};

class TriggerTesselEventPlayer : public ChainableTrigger {
 public:
  Playable* Piece() const override { return TesselEventPlayer; }
  Ref<PlayTesselEvent> TesselEventPlayer;

  FIELDS(ChainableTrigger, TesselEventPlayer)
};

class TriggerParticleEffectPlayer : public ChainableTrigger {
 public:
  Playable* Piece() const override { return ParticleEffectPlayer; }
  Ref<PlayParticleEffect> ParticleEffectPlayer;

  FIELDS(ChainableTrigger, ParticleEffectPlayer)
};
