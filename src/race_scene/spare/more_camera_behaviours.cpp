/*
 * Works out camera states from the time a shot has run. The timed behaviours let TimedBehaviour
 * update first and then use CurrentTime, while BaseTransition holds on to the state it started
 * from and blends it into the shot's present one.
 */
#include "race_scene/spare/more_camera_behaviours.h"

#include "engine/base/log.h"
#include "engine/object/time.h"

COMPONENT(DefaultRotationWithRoll)
COMPONENT(PositionAtTransform)
COMPONENT(RotationOfTransform)
COMPONENT(PositionOffset)
COMPONENT(FOV)
COMPONENT(CallbackOnActivate)

void DefaultRotationWithRoll::OnUpdate(CameraState& state) {
  TimedBehaviour::OnUpdate(state);
  // Worked out afresh from the whole time, so no error builds up over the frames: 10 degrees a
  // second give 90 after 9 seconds.
  state.rotation =
      Owner()->Rotation() * glm::angleAxis(CurrentTime * RollPerSecond * kDegrees, Owner()->Right());
}

void FOV::OnUpdate(CameraState& state) {
  TimedBehaviour::OnUpdate(state);
  state.fov = Interpolator.At(CurrentTime) + InitialFieldOfView;
}

void CallbackOnActivate::OnActivate() {
  if (Script && !Script->Owner()->Send(MethodToCall))
    LogError("{0}: nothing on {1} has a method {2}", Path(), Script->Owner()->Path(), MethodToCall);
}

void BaseTransition::OnActivate(const CameraState& state) {
  mStartState = state;
  CurrentTime = 0;
}

bool BaseTransition::OnUpdate(const CameraState& currentShotState, CameraState& result) {
  CurrentTime += Time::Delta();
  // A Duration of 0 goes straight to the shot without dividing by it. With 0.5, the blend is
  // halfway after 0.25 seconds.
  result =
      InterpolateState(mStartState, currentShotState, Duration > 0 ? Clamp01(CurrentTime / Duration) : 1);
  return CurrentTime <= Duration;
}

CameraState BaseTransition::InterpolateState(const CameraState& from, const CameraState& to, float ratio) {
  CameraState state = CameraState::Lerp(from, to, ratio);
  // Replaces the rotation that Lerp gave, so that the camera turns at an even rate.
  state.rotation = glm::slerp(from.rotation, to.rotation, ratio);
  return state;
}
