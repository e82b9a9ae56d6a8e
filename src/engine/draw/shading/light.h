// A light, as data: code reads it, and shaders that ask for lights get those that matter most to what they
// draw.
#pragma once

#include "engine/base/colour.h"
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
