// Now and then the player's car bottoms out: its body dips, and the particles of this object fly from under it.
#pragma once

#include "engine/object/component.h"

class ParticleSystem;

class CarSparks : public Component {
 public:
  float MinDistBetweenSparks = 20, MaxDistBetweenSparks = 100;  // metres
  float MinXOffset = -1, MaxXOffset = 1, MinZOffset = -1.5f, MaxZOffset = 1.5f;
  int MinSparks = 5, MaxSparks = 20;
  float BottomOutSpeed = 1;    // dips in a second
  float BottomOutMag = 0.02f;  // metres
  bool Test = false;           // in every 100th frame

 private:
  void OnStart() override;
  void OnFrame() override;
  void Schedule(float distance);
  void Dip();
  void Burst();

  Ref<ParticleSystem> mParticles;
  Ref<SceneObject> mBodyNode;
  float mDefaultBodyHeight = 0;
  float mNextEmissionPosition = 0;
  Vector3 mCarOffset{0};
  float mBottomOutTimer = 0;  // runs from 1 to 0
  bool mWaitingToEmit = false;

  FIELDS(Component, MinDistBetweenSparks, MaxDistBetweenSparks, MinXOffset, MaxXOffset, MinZOffset,
         MaxZOffset, MinSparks, MaxSparks, BottomOutSpeed, BottomOutMag, Test)
};
