// Start the effects of timeline_effects.h.
// Would be used by timelines in templates.
#pragma once

#include "ui/spare/timeline_effects.h"
#include "ui/timelines/anim_element.h"
#include "ui/timelines/chainable_trigger.h"

// Names its effect by overriding Piece; when to start it is left to ChainableTrigger.
class TriggerCameraShake : public ChainableTrigger {
 public:
  Playable* Piece() const override { return CameraShake; }
  Ref<PlayCameraShake> CameraShake;

  FIELDS(ChainableTrigger, CameraShake)
};

// Differs from the camera shake trigger only in the type of its reference, so the field takes no
// other kind of effect.
class TriggerTesselEventPlayer : public ChainableTrigger {
 public:
  Playable* Piece() const override { return TesselEventPlayer; }
  Ref<PlayTesselEvent> TesselEventPlayer;

  FIELDS(ChainableTrigger, TesselEventPlayer)
};

// The same pattern again. A further kind of effect needs such a class and a COMPONENT line in the
// .cpp.
class TriggerParticleEffectPlayer : public ChainableTrigger {
 public:
  Playable* Piece() const override { return ParticleEffectPlayer; }
  Ref<PlayParticleEffect> ParticleEffectPlayer;

  FIELDS(ChainableTrigger, ParticleEffectPlayer)
};
