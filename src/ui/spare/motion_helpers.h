// Two ways to move something on a screen: swelling and shrinking, and flying along a curve.
// Would be used by a screen that moves something so in each frame.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

// Pulses in size for as long as it is active.
class ThrobHelper : public Component {
 public:
  float ThrobbingRate = 0.5f;  // seconds for each radian
  float Factor = 1.4f;         // the largest size

 private:
  void OnFrame() override;

  float mTimer = 0;

  FIELDS(Component, ThrobbingRate, Factor)
};

// Flies from where it stands to a target, in a bow, while its size changes.
class WhizzHelper : public Component {
 public:
  void TriggerWhizz();
  bool IsWhizzing() const { return mState == WhizzState::Whizzing; }
  bool IsFinished() const { return mState == WhizzState::Finished; }
  void SetStartPosition(Vector3 position) { mStart = position; }
  void SetStartPosition(const SceneObject* object) { mStart = object->Position(); }
  void SetTargetPosition(Vector3 position) { mTarget = position; }
  void SetTargetPosition(const SceneObject* object) { mTarget = object->Position(); }

  // Over the flight, from 0 to 1: how far, how large, and how far to the side.
  Curve Position = Curve::Linear(0, 0, 1, 1), Scale = Curve::Linear(0, 1, 1, 1), Displacement;
  float TimeToWhizz = 1;
  Ref<SceneObject> TargetObject;  // where it is when the flight begins

 private:
  CLASS_ENUM(WhizzState, Start, Whizzing, Finished)
  void OnStart() override;
  void OnFrame() override;

  WhizzState mState = WhizzState::Start;
  float mProgress = 0;
  Vector3 mStart{0}, mTarget{0}, mSideways{0};

  FIELDS(Component, Position, Scale, Displacement, TimeToWhizz, TargetObject)
};
