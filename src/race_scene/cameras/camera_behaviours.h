// The small behaviours from which shots are put together. Each sets or changes one thing, after those before it.
#pragma once

#include "engine/base/curve.h"
#include "race_scene/cameras/base_behaviour.h"

// One that counts the seconds since its shot began.
class TimedBehaviour : public BaseBehaviour {
 public:
  void OnActivate() override { CurrentTime = 0; }
  void OnUpdate(CameraState& state) override;

  float CurrentTime = 0;
};

// Ends the shot.
class Timer : public TimedBehaviour {
 public:
  float TimeToEnd(const CameraState&) const override { return Duration - CurrentTime; }

  float Duration = 3;
  FIELDS(TimedBehaviour, Duration)
};

// ---- From the shot's own object

class DefaultPosition : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.position = Owner()->Position(); }
};

class DefaultRotation : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.rotation = Owner()->Rotation(); }
};

class DefaultFoV : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.fov = FieldOfView; }

  float FieldOfView = 60;
  FIELDS(BaseBehaviour, FieldOfView)
};

// ---- From another object

class LookAtTransform : public BaseBehaviour {
 public:
  void OnUpdate(CameraState& state) override { state.LookAt(Target->Position()); }

  Ref<SceneObject> Target;
  FIELDS(BaseBehaviour, Target)
};

// ---- On top of what is there

// Moves along the line of sight.
class DollyZoom : public TimedBehaviour {
 public:
  void OnUpdate(CameraState& state) override;

  Curve Interpolator;  // the share of ZoomAmount, over the seconds
  float ZoomAmount = 5;
  FIELDS(TimedBehaviour, Interpolator, ZoomAmount)
};

// A camera held in the hand: it hangs on a spring, and is pushed now and then.
class CameraShake : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState& state) override;
  void Push();

  float TimeBetweenPushes = 0.4f, PushForce = 0.2f;
  float Drag = 0.97f;  // what is left of the speed after 1/60 s
  float HookeConstant = -1;

 private:
  Vector2 mPosition{0}, mVelocity{0};
  float mTimeSinceLastPush = 0;

  FIELDS(BaseBehaviour, TimeBetweenPushes, PushForce, Drag, HookeConstant)
};

// Out of black, and into black before the Timer on the same object ends the shot.
class CameraFade : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState& state) override;

  float FadeInDuration = 0.8f, FadeOutDuration = 0.3f;

 private:
  Ref<Timer> mTimer;
  bool mDoingFadeOut = false;

  FIELDS(BaseBehaviour, FadeInDuration, FadeOutDuration)
};
