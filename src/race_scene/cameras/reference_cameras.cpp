/*
 * Films the start from a fixed place: the state is built anew each time, and only its rotation
 * follows the car.
 */
#include "race_scene/cameras/reference_cameras.h"

COMPONENT(RaceCameraStart)
COMPONENT(RaceCameraBehind)
COMPONENT(RaceCameraInFront)
COMPONENT(RaceCameraWinning)
COMPONENT(RaceCameraLosing)
COMPONENT(RaceCameraH2H)

void RaceCameraStart::Film(CameraState&) {
  mState = {.position = StartPosition, .fov = 55};
  mState.LookAt(LocalCar() + TargetOffset);
}
