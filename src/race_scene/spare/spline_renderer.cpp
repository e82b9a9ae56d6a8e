/*
 * Turns splines, tunnels and circles into thin quads, which gather in mQuads until the destructor
 * draws them in one go. A temporary therefore draws at the end of its statement, and a named
 * renderer at the end of its scope. Every shape is built from Line, which asks the drawing camera
 * for its position, so the calls belong inside a camera's drawing.
 */
#include "race_scene/spare/spline_renderer.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "race_scene/strip/spline.h"

namespace {

const SceneObject& Eye() {
  return *Ref(Camera::Drawing())->Owner();
}

}  // namespace

SplineRenderer::~SplineRenderer() {
  static const Asset<Material> material = Material::Make("Transparent");
  Draw::Now(mQuads, *material);
}

// A ribbon that faces the camera, and is about as wide on the screen wherever it is.
void SplineRenderer::Line(Vector3 from, Vector3 to, Colour colour) {
  const Vector3 sight = from - Eye().Position(), across = glm::cross(to - from, sight);
  // A line without length, or one seen exactly end on, has no sideways direction, and normalising
  // zero would give corners that are not numbers.
  if (across == Vector3(0)) return;
  const Vector3 side = glm::normalize(across) * glm::length(sight) * 0.001f;
  for (const Vector3 corner : {from - side, from + side, to + side, to - side})
    mQuads.push_back({corner, colour});
}

void SplineRenderer::RenderSpline(const Spline& spline) {
  // Counting whole tenths keeps rounding errors from adding up; a MaxT of 3 gives 30 pieces.
  for (float tenths = 0; tenths < spline.MaxT() * 10; ++tenths)
    Line(spline.GetSplinePoint(tenths / 10), spline.GetSplinePoint((tenths + 1) / 10), kRed);
  // An arrowhead at every quarter, its wings trailing behind the sample against the tangent. The
  // bar across at 0 marks the start.
  for (float t = 0; t < spline.MaxT(); t += 0.25f) {
    const SplineSample at = spline.GetSplineData(t);
    const Vector3 side = glm::cross(at.tangent, Eye().Forward());
    for (const float wing : {-0.05f, 0.05f}) Line(at.pos, at.pos - 0.1f * at.tangent + wing * side, kRed);
    if (t == 0) Line(at.pos - 0.1f * side, at.pos + 0.1f * side, kRed);
  }
}

void SplineRenderer::RenderTunnel(const BakedSpline& spline) {
  // Rings stand a distance of 5 apart. The step has to be above zero, or the loop would not end.
  for (float t = 0; t < 1; t += spline.DistanceToT(5)) RenderTunnelAtTime(spline, t);
}

void SplineRenderer::RenderTunnelAtTime(const BakedSpline& spline, float t) {
  const SplineSample at = spline.GetPoint(t);
  RenderCircle(at.pos, at.tangent, at.innerSize, kRed);
  RenderCircle(at.pos, at.tangent, at.outerSize, kBlue);
}

void SplineRenderer::RenderBakedSpline(const BakedSpline& spline) {
  for (const SplineSample& at : spline.points) {
    // A level bar across the path. Where the path runs straight up or down the product is zero,
    // and Line leaves the bar out.
    const Vector3 side = glm::cross(Vector3(0, 1, 0), at.tangent);
    Line(at.pos - side, at.pos + side, Colours::White);
  }
}

void SplineRenderer::RenderCircle(Vector3 pos, Vector3 splineForward, float size, Colour colour) {
  constexpr float kSegments = 20;
  // The two axes span the plane across splineForward, and size is the radius. Step 0 lies on v,
  // and step 5 of 20, a quarter turn, lies on u.
  const Vector3 u = -glm::normalize(glm::cross(Eye().Up(), splineForward));
  const Vector3 v = glm::normalize(glm::cross(u, splineForward));
  const auto at = [&](float k) {
    const float angle = 2 * kPi * k / kSegments;
    return pos + size * (u * std::sin(angle) + v * std::cos(angle));
  };
  // The last piece ends at step 20, a full turn, which closes the circle.
  for (float k = 0; k < kSegments; ++k) Line(at(k), at(k + 1), colour);
}
