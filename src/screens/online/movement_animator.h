// Brings an object to the place where it stands, from some way off. It is put there at once.
#pragma once

#include "engine/object/scene_object.h"

class MovementAnimator {
 public:
  MovementAnimator(Ref<SceneObject> object, Vector3 startOffset)
      : mObject(object), mStart(object->LocalPosition() + startOffset), mEnd(object->LocalPosition()) {
    Update(0);
  }

  void Update(float share) const { mObject->SetLocalPosition(glm::mix(mStart, mEnd, Clamp01(share))); }

 private:
  Ref<SceneObject> mObject;
  Vector3 mStart, mEnd;
};
