/*
 * Moves t by the share of the path's length that speed covers in the frame, so speed is in units
 * of length a second. The object looks at a point ahead, or along the tangent if lookAhead is not
 * above 0.
 */
#include "race_scene/strip/spline_follower.h"

#include "engine/object/time.h"

COMPONENT(SplineFollower)

void SplineFollower::OnFrame() {
  const BakedSpline& path = spline->Baked();
  t = Repeat(t + path.DistanceToT(speed) * Time::Delta(), 1);
  const SplineSample at = path.GetPoint(t);
  Owner()->SetPosition(at.pos);
  const Vector3 target = lookAhead > 0 ? path.GetPointAhead(t, lookAhead).pos : at.pos + at.tangent;
  if (target != at.pos) Owner()->LookAt(target);
}
