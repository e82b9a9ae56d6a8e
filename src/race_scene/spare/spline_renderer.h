// Draws splines as lines, for whoever lays one out. Use it while a camera draws: all goes out when it ends.
//
//   SplineRenderer().RenderSpline(spline);
//
// Would be used by the drawing functions of Spline, and what travels along one.
#pragma once

#include <vector>

#include "engine/draw/quad_renderer.h"

class BakedSpline;
class Spline;

class SplineRenderer {
 public:
  ~SplineRenderer();

  void RenderSpline(const Spline& spline);  // with arrows that show its direction
  void RenderTunnel(const BakedSpline& spline);
  void RenderTunnelAtTime(const BakedSpline& spline, float t);
  void RenderBakedSpline(const BakedSpline& spline);
  void RenderCircle(Vector3 pos, Vector3 splineForward, float size, Colour colour);
  void Line(Vector3 from, Vector3 to, Colour colour);

  static constexpr Colour kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};

 private:
  std::vector<QuadVertex> mQuads;
};
