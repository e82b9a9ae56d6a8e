// Sets the fog for all shaders, and leaves the rest of the scene's Surroundings alone.
// Would be used by a scene that changes its fog.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class SetShaderConstantsForEnvironmentFog : public Component {
 public:
  void SetConstants() const;

  float FogStart = 0, FogEnd = 1, FogDensity = 0, FogPower = 1;
  Colour FogColor;

 private:
  void OnCreate() override { SetConstants(); }

  FIELDS(Component, FogStart, FogEnd, FogDensity, FogPower, FogColor)
};
