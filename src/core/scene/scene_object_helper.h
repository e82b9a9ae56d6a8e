// Sets one axis of a place, and keeps places on whole hundredths of a UI unit, which are whole pixels.
#pragma once

#include "engine/object/scene_object.h"

namespace SceneObjectHelper {

void SetLocalX(SceneObject* object, float x);
void SetLocalY(SceneObject* object, float y);
void SetLocalZ(SceneObject* object, float z);

float To2DP(float value);  // halves to even, as everywhere
Vector3 To2DP(Vector3 value);
float To2DPMultipleOf2(float value);
void MakeLocalPositionPixelPerfect(SceneObject* object);

float SquareTransition(float ratio);

}  // namespace SceneObjectHelper
