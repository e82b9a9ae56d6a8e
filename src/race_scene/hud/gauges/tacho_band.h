// A stretch of a ring on the rev counter. Its material's picture is laid across it, with its top outside.
#pragma once

#include "engine/draw/quad_renderer.h"

class TachoBand : public QuadRenderer {
 public:
  void Span(float fromAngle, float toAngle);  // nothing unless the second is the larger

  Colour Tint = Colours::White;  // counts from the next Span on

 private:
  float Radius = 0.5f, Width = 0.1f;  // inwards from the radius
  float OpacityAtStart = 1;

  FIELDS(QuadRenderer, Tint, Radius, Width, OpacityAtStart)
};
