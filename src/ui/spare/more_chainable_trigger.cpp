/*
 * Holds only the COMPONENT lines of three triggers whose code is all in the header.
 */
#include "ui/spare/more_chainable_trigger.h"

COMPONENT(TriggerCameraShake)
COMPONENT(TriggerTesselEventPlayer)
COMPONENT(TriggerParticleEffectPlayer)
