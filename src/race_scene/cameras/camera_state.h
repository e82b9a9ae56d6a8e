// Where a camera stands, how it is turned and how much it sees: what shots work out and blends mix.
#pragma once

#include "engine/base/maths.h"

struct CameraState {
  Vector3 position{0};
  Quaternion rotation{1, 0, 0, 0};
  Vector3 focalPoint{0};  // carried along; the camera doesn't use it
  float fov = 60;         // from bottom to top, in degrees

  void SetPRF(Vector3 inPosition, Vector3 eulerRot, float inFov);
  void LookAt(Vector3 point);
  static CameraState Lerp(const CameraState& source, const CameraState& dest, float ratio);  // clamped
};
