// Dust and wind that stream past: its object rides along with the player's car, and its particles come the thicker
// the faster he goes.
#pragma once

#include "engine/object/component.h"

class ParticleSystem;

class CameraRelativeParticles : public Component {
 public:
  Vector3 CameraOffset{-4, 0, 10};           // from the car
  float MinCarSpeed = 20, MaxCarSpeed = 60;  // mph
  float MaxParticlesPerSec = 20;
  float TestCarSpeed = 0;  // in place of the car's, unless 0

 private:
  void OnStart() override;
  void OnFrame() override;

  Ref<ParticleSystem> mParticles;
  float mEmissionTimer = 0;      // particles owed
  float mDontPositionTimer = 0;  // seconds for which it stays where it is

  FIELDS(Component, CameraOffset, MinCarSpeed, MaxCarSpeed, MaxParticlesPerSec, TestCarSpeed)
};
