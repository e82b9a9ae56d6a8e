// Gives all shaders the directional light on this object, when that is tagged "EnvSpecDirectionalLight". They are
// without one again when it goes.
#pragma once

#include "engine/object/component.h"

class SetShaderConstantsForEnvironmentSpecular : public Component {
 private:
  void OnFrame() override;
  void OnDisable() override;

  FIELDS(Component)
};
