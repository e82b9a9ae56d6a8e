/*
 * Sets, aims and blends camera states; SetPRF also puts the focal point back to zero.
 */
#include "race_scene/cameras/camera_state.h"

void CameraState::SetPRF(Vector3 inPosition, Vector3 eulerRot, float inFov) {
  *this = {inPosition, FromEuler(eulerRot), Vector3(0), inFov};
}

void CameraState::LookAt(Vector3 point) {
  // A point at the camera itself gives no direction, so the rotation stays.
  if (point != position) rotation = LookRotation(glm::normalize(point - position));
}

CameraState CameraState::Lerp(const CameraState& source, const CameraState& dest, float ratio) {
  // A quaternion and its negative are the same rotation; the nearer one makes the blend turn the
  // short way.
  const Quaternion nearer = glm::dot(source.rotation, dest.rotation) < 0 ? -dest.rotation : dest.rotation;
  return {::Lerp(source.position, dest.position, ratio),
          glm::normalize(::Lerp(source.rotation, nearer, ratio)),
          ::Lerp(source.focalPoint, dest.focalPoint, ratio), ::Lerp(source.fov, dest.fov, ratio)};
}
