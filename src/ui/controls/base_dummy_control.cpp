/*
 * Rounds its own place to whole pixels, and takes built controls in as children.
 */
#include "ui/controls/base_dummy_control.h"

#include "core/scene/scene_object_helper.h"

COMPONENT(BaseDummyControl)

void BaseDummyControl::ForceAwake() {
  SceneObjectHelper::MakeLocalPositionPixelPerfect(Owner());
}

void BaseDummyControl::Adopt(SceneObject* control) const {
  // The parent comes first, because place and rotation are relative to it.
  control->SetParent(Owner(), false);
  control->SetLocalPosition(0, 0, 0);
  control->SetLocalRotation(Quaternion(1, 0, 0, 0));
  control->SetLayerOfAll(Owner()->Layer());
}
