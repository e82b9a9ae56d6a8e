/*
 * Builds a curved band from flat quads of at most five degrees, anew at each Span. Position,
 * opacity and picture are worked out for each corner, so the band fades evenly from its start to
 * its end.
 */
#include "race_scene/hud/gauges/tacho_band.h"

#include "race_scene/hud/gauges/tacho.h"

COMPONENT(TachoBand)

void TachoBand::Span(float fromAngle, float toAngle) {
  constexpr float kDegreesPerQuad = 5;
  std::vector<QuadVertex>& corners = ChangeQuads();
  corners.clear();
  const auto addCorner = [&](float angle, float outside) {
    const float opacity = Lerp(OpacityAtStart, 1.0f, InverseLerp(fromAngle, toAngle, angle));
    corners.push_back({.Position = Tacho::GetRotatedPosition(angle, Radius - Width * (1 - outside)),
                       .Tint = Tint.WithAlpha(Tint.A * opacity),
                       .Uv = {0.5f, outside}});
  };
  for (float angle = fromAngle; angle < toAngle; angle += kDegreesPerQuad) {
    // The last quad is cut short: 12 degrees become 5, 5 and 2.
    const float next = std::min(angle + kDegreesPerQuad, toAngle);
    addCorner(angle, 0);
    addCorner(angle, 1);
    addCorner(next, 1);
    addCorner(next, 0);
  }
}
