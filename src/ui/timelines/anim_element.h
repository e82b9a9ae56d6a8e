// The piece of a timeline that changes one object, its target. It keeps the time; what changes is said by the
// variables on its own object (anim_variables.h).
#pragma once

#include "ui/timelines/playable.h"

class AnimProgression;

class AnimElement : public Playable {
 public:
  float GetLength() const override { return Length; }
  void Reset() override;  // the target takes the idle values
  void Play() override;   // without a target it stays paused
  void Pause() override;
  void Unpause() override;
  void SetPosition(float position) override;

  Ref<SceneObject> GetTarget();
  template <class T>
  Ref<T> GetTargetComponent() {
    return GetTarget()->Get<T>();
  }
  void OverrideTarget(SceneObject* target) { mTargetOverride = target; }
  using Playable::FindInHost;

  virtual void RegisterVariable(AnimProgression* variable);
  virtual void ResetVariables();
  virtual void UpdateVariables() { DriveVariables(*this, Length); }
  // Its own variables on the other's target, and by the other's clock.
  void ResetVariablesWithOtherElement(AnimElement& other);
  void UpdateVariablesWithOtherElement(AnimElement& other, bool overrideLength);

  std::string TargetName;  // below the host; may be changed at any time
  float Length = 1;

 private:
  void DriveVariables(const Playable& clock, float length);

  std::vector<Ref<AnimProgression>> mVariables;
  Ref<SceneObject> mTarget, mTargetOverride;
  std::string mUsingTargetName;

  FIELDS(Playable, TargetName, Length)
};

// These only tell the reader of a template what kind of target is meant.
class ComponentElement : public AnimElement {};
class SpriteElement : public ComponentElement {};
