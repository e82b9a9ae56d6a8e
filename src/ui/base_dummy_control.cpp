/*
 * Moves its object onto whole pixels when ForceAwake is called.
 */
#include "ui/base_dummy_control.h"

#include "ui/scene_object_helper.h"

COMPONENT(BaseDummyControl)

void BaseDummyControl::ForceAwake() {
  SceneObjectHelper::MakeLocalPositionPixelPerfect(Owner());
}
