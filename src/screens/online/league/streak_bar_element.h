// The light for one race of a streak.
#pragma once

#include "engine/object/component.h"

class StreakBarElement : public Component {
 public:
  void SetLightOn(bool state);

 private:
  void OnCreate() override { SetLightOn(false); }

  Ref<SceneObject> element, elementSurround;

  FIELDS(Component, element, elementSurround)
};
