// Small parts that the templates of results may carry.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

// For a clip: sets off the first particle system at or below its object.
class RaceRewardsTriggerParticles : public Component {
 public:
  void PlayNestedParticleSystems();

  METHODS(Component, PlayNestedParticleSystems)
};

// For a clip: something has landed.
class RaceRewardAudioTriggers : public Component {
 public:
  void PlayAudioMedalHit();

  METHODS(Component, PlayAudioMedalHit)
};
