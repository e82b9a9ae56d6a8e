#include "race_scene/spare/more_camera_behaviours.h"

#include "engine/base/log.h"

COMPONENT(DefaultRotationWithRoll)
COMPONENT(PositionAtTransform)
COMPONENT(RotationOfTransform)
COMPONENT(PositionOffset)
COMPONENT(FOV)
COMPONENT(CallbackOnActivate)

void DefaultRotationWithRoll::OnUpdate(CameraState& state) {
  TimedBehaviour::OnUpdate(state);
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
