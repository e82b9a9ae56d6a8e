// Shows one object while the button beside it is up, and another while it is pressed.
// Would be used by a template whose button changes more than itself.
#pragma once

#include "engine/object/component.h"

class ButtonHitStateMonitor : public Component {
 private:
  void OnLateFrame() override;

  Ref<SceneObject> ShowOnDown, ShowOnUp;

  FIELDS(Component, ShowOnDown, ShowOnUp)
};
