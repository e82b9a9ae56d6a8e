/*
 * Puts the eye back at its start each frame before shifting it, so that shifts never add up.
 */
#include "visuals/reflections/car_paraboloid_eye_positioner.h"

#include "engine/draw/camera.h"

COMPONENT(CarParaboloidEyePositioner)

void CarParaboloidEyePositioner::OnFrame() {
  SceneObject* eye = Owner();
  eye->SetLocalPosition(mStartPosition);
  const SceneObject* body = eye->Parent();
  const Camera* camera = Camera::Main();
  if (!body || !camera) return;
  const Vector3 toCamera = (camera->Owner()->Position() - body->Position()) * Vector3(1, 0, 1);
  if (toCamera == Vector3(0)) return;
  // With an offset of 4, a camera straight ahead of the eye gives 4, one behind -4, and one beside
  // 0.
  const float along = glm::dot(glm::normalize(toCamera), eye->Forward()) * static_cast<float>(OffsetAmount);
  const Vector3 carForward = body->Parent() ? body->Parent()->Forward() : Vector3(0, 0, 1);
  eye->SetPosition(eye->Position() + carForward * along);
}
