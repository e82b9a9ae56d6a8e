// More that a shot of the race's cameras can do.
// Would be used by a race's shots, in their templates.
#pragma once

#include "engine/base/curve.h"
#include "race_scene/cameras/base_behaviour.h"
#include "race_scene/cameras/camera_behaviours.h"

// Turns on and on about the axis that is the object's right in the world.
class DefaultRotationWithRoll : public TimedBehaviour {
 public:
  void OnUpdate(CameraState& state) override;

  float RollPerSecond = 10;  // degrees
  FIELDS(TimedBehaviour, RollPerSecond)
};

class PositionAtTransform : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.position = Target->Position(); }

  Ref<SceneObject> Target;
  FIELDS(BaseBehaviour, Target)
};

class RotationOfTransform : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.rotation = Target->Rotation(); }

  Ref<SceneObject> Target;
  FIELDS(BaseBehaviour, Target)
};

class PositionOffset : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.position += state.rotation * offset; }

  Vector3 offset{0};  // along the camera's own axes
  FIELDS(BaseBehaviour, offset)
};

class FOV : public TimedBehaviour {
 public:
  void OnUpdate(CameraState& state) override;

  Curve Interpolator;  // degrees that are added, over the seconds
  float InitialFieldOfView = 60;
  FIELDS(TimedBehaviour, Interpolator, InitialFieldOfView)
};

// Calls a method of every component on the script's object when the shot starts.
class CallbackOnActivate : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState&) override {}

  Ref<Component> Script;
  std::string MethodToCall;
  FIELDS(BaseBehaviour, Script, MethodToCall)
};

// An even blend from one state to a shot that goes on moving.
class BaseTransition {
 public:
  void OnActivate(const CameraState& state);
  bool OnUpdate(const CameraState& currentShotState, CameraState& result);  // true while it runs
  static CameraState InterpolateState(const CameraState& from, const CameraState& to, float ratio);

  float Duration = 0.5f, CurrentTime = 0;

 private:
  CameraState mStartState;
};
