// A light, as data: code reads it, and shaders that ask for lights get those that matter most to what they
// draw.
#pragma once

#include "engine/base/colour.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

ENUM(LightKind, Directional, Point, Spot)

class Light : public Component {
 public:
  static const std::vector<Light*>& All();  // the active ones

  LightKind Kind = LightKind::Directional;  // shines along +z
  Colour Tint = Colours::White;
  float Intensity = 1;
  float Range = 10;      // of points and spots; it fades to nothing there
  float SpotAngle = 30;  // from edge to edge, in degrees

  Vector3 Direction() const { return Owner()->Forward(); }
  float StrengthAt(Vector3 place) const;  // how much it matters there

 private:
  void ActivityChanged() override;

  FIELDS(Component, Kind, Tint, Intensity, Range, SpotAngle)
};

// Fog and the light from all around, for shaders that include Common/Fog. They belong to the scene.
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
