// A vignette of two sprites, each of which covers half the screen. The lowest level of detail does without it.
// Would be used by a template with a dark frame.
#pragma once

#include "engine/object/component.h"

class TwinVignette : public Component {
 public:
  Ref<SceneObject> Left, Right;

 private:
  void OnCreate() override;

  FIELDS(Component, Left, Right)
};
