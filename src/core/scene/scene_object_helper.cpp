/*
 * Changes one axis by reading the whole local position and writing it back, and rounds values to
 * hundredths.
 */
#include "core/scene/scene_object_helper.h"

void SceneObjectHelper::SetLocalX(SceneObject* object, float x) {
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition(x, place.y, place.z);
}

void SceneObjectHelper::SetLocalY(SceneObject* object, float y) {
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition(place.x, y, place.z);
}

void SceneObjectHelper::SetLocalZ(SceneObject* object, float z) {
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition(place.x, place.y, z);
}

float SceneObjectHelper::To2DP(float value) {
  return RoundTo(value, 2);
}
Vector3 SceneObjectHelper::To2DP(Vector3 value) {
  return {To2DP(value.x), To2DP(value.y), To2DP(value.z)};
}
// Rounds to hundredths first, then to steps of 0.02: 1.236 becomes 1.24, which is 62 steps.
float SceneObjectHelper::To2DPMultipleOf2(float value) {
  return Round(To2DP(value) / 0.02f) * 0.02f;
}

void SceneObjectHelper::MakeLocalPositionPixelPerfect(SceneObject* object) {
  object->SetLocalPosition(To2DP(object->LocalPosition()));
}

// Falls from 1 to 0, fastest at the start: 0.5 gives 0.25. Past 1 it rises again.
float SceneObjectHelper::SquareTransition(float ratio) {
  return (1 - ratio) * (1 - ratio);
}
