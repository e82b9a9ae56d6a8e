// An endless road of three pieces, which step forward along z as an object travels.
// Would be used by a scene in which a car drives on and on.
#pragma once

#include "engine/object/component.h"

class EnvironmentScroll : public Component {
 public:
  void Initialise();  // lays the pieces out, and counts from where the object is now

  float ObjectLength = 0;
  Ref<SceneObject> ObjectToScroll, ObjectToKeepUpWith;
  float TravelDistanceBeforeScroll = 10;

 private:
  void OnLateFrame() override;

  Ref<SceneObject> mBehind, mAhead;
  Vector3 mLastScrolledAt{0};

  FIELDS(Component, ObjectLength, ObjectToScroll, ObjectToKeepUpWith, TravelDistanceBeforeScroll)
};
