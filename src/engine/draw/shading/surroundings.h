// Fog and the light from all around, for shaders that include Common/Fog. They belong to the scene.
#pragma once

#include "engine/base/colour.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Surroundings : public Component {
 public:
  Colour Ambient{0.2f, 0.2f, 0.25f};
  Colour FogTint{0.02f, 0.03f, 0.06f};
  float FogStart = 50, FogEnd = 600, FogDensity = 1, FogPower = 1;
  Asset<Texture> Reflection;  // a cubemap

 private:
  void OnEnable() override { Apply(); }
  void OnChanged() override { Apply(); }
  void Apply();

  FIELDS(Component, Ambient, FogTint, FogStart, FogEnd, FogDensity, FogPower, Reflection)
};
