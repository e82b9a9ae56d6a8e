// Objects that fixed steps move are drawn between their last two places, so that they run smoothly at any
// frame rate.
#pragma once

#include "engine/base/maths.h"

class SceneObject;

class SmoothMotion {
 public:
  static void Add(SceneObject* object);
  static void Remove(SceneObject* object);

  static void BeginSteps();             // objects stand at their true places again
  static void BeginStep();              // which become the former ones
  static void EndSteps(float between);  // 0: at the former place, 1: at the true one

  static void PositionSet(SceneObject* object, Vector3 position);
  static void RotationSet(SceneObject* object, const Quaternion& rotation);
  static void Jump(SceneObject* object);  // it has a new parent: its former place was under the old one
};
