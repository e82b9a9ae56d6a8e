// More that a spline can tell, and ways to see one while it is laid out.
// Would be used by whoever lays out a spline, and what looks for its place on one.
#include "race_scene/strip/spline.h"

#include "race_scene/spare/spline_renderer.h"

float Spline::GetPointTime(const SplinePoint* point) const {
  const auto found = std::ranges::find(points, point, &Ref<SplinePoint>::Get);
  return found == points.end() ? -1 : static_cast<float>(found - points.begin());
}

float Spline::FindNearestTime(Vector3 position) const {
  const auto squaredDistance = [&](float time) {
    const Vector3 way = GetSplinePoint(time) - position;
    return glm::dot(way, way);
  };
  float nearest = 0;
  for (float tenths = 1; tenths / 10 < MaxT(); ++tenths)
    if (squaredDistance(tenths / 10) < squaredDistance(nearest)) nearest = tenths / 10;
  return nearest;
}

void Spline::DrawSpline() const {
  if (renderSpline) SplineRenderer().RenderSpline(*this);
}

void Spline::DrawTunnel() {
  if (renderTunnel) SplineRenderer().RenderTunnel(Baked());
}

void Spline::DrawBakedSpline() {
  if (renderBakedSpline) SplineRenderer().RenderBakedSpline(Baked());
}
