// Shakes the camera on whose object it is, and removes itself when that is over.
//
//   auto* shake = GUICamera::Instance()->Add<GUICameraShake>();
//   shake->SetCurve(curve);   // how strong, over the time since it began; its last key is the end
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class GUICameraShake : public Component {
 public:
  void SetCurve(Curve curve);  // begins now
  void SetShakingDuration(float seconds) { mDuration = seconds; }
  bool IsShakeOver() const;
  void ShakeOver();  // ends it at once
  void Push();

  float TimeBetweenPushes = 0.1f, PushForce = 0.4f;
  float Drag = 0.97f;  // of the speed that is left after each step
  float HookeConstant = -1000;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnFixedStep() override;
  void OnDestroy() override;

  Vector3 mOffset{0}, mVelocity{0};
  float mSinceLastPush = 1;  // so that the first step pushes
  Curve mStrength;
  float mDuration = 0;
  double mStart = 0;

  FIELDS(Component, TimeBetweenPushes, PushForce, Drag, HookeConstant)
};
