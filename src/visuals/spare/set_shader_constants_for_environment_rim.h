// Gives all shaders a clock that a pause stops, and the colour of the point light on this object when that is
// tagged "EnvSpecRimLight".
// Would be used by a scene with such a light.
#pragma once

#include "engine/object/component.h"

class SetShaderConstantsForEnvironmentRim : public Component {
 private:
  void OnFrame() override;

  FIELDS(Component)
};
