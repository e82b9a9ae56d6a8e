// Gives all shaders the directional light on this object, when that is tagged "EnvSpecDirectionalLight".
#pragma once

#include "engine/object/component.h"

class SetShaderConstantsForEnvironmentSpecular : public Component {
 private:
  void OnFrame() override;

  FIELDS(Component)
};
