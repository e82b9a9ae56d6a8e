/*
 * Moves a camera or an object by a baked spline. FollowSpline carries its own ratio along the path
 * and writes the camera state from it. SplineTracker instead searches for the place nearest its
 * object in each fixed step, and DragTowardsSpline reads that place, turns it into a push along
 * the path and a pull towards it, and moves the object by them. The debug drawing hangs on the
 * main camera's AfterDraw.
 */
#include "race_scene/spare/spline_travellers.h"

#include "engine/draw/camera.h"
#include "engine/object/time.h"
#include "race_scene/spare/spline_renderer.h"

COMPONENT(FollowSpline)
COMPONENT(SplineTracker)
COMPONENT(DragTowardsSpline)

// ---- FollowSpline

void FollowSpline::OnActivate() {
  // A percentage of 25 starts at a ratio of 0.25.
  mRatioAlongSpline = PercentageToStartAlongSpline / 100;
}

void FollowSpline::OnUpdate(CameraState& state) {
  const BakedSpline& path = spline->Baked();
  const SplineSample at = path.GetPoint(mRatioAlongSpline);
  // The sample was read before this step, so the first update shows the starting place itself. The
  // sample's own speed is a factor: 5 with a factor of 2 covers 10 metres a second.
  mRatioAlongSpline += path.DistanceToT(speed * at.speed) * Time::Delta();
  state.position = at.pos;
  if (!rotation) return;
  const float ahead = mRatioAlongSpline + path.DistanceToT(rotationLookAhead);
  // Near the end the point ahead would lie beyond the path, so the last good direction is kept and
  // the view holds still.
  if (const Vector3 direction = path.GetPoint(ahead).pos - at.pos; ahead <= 1 && direction != Vector3(0))
    mLastDirection = direction;
  state.LookAt(at.pos + mLastDirection);
}

// ---- SplineTracker

void SplineTracker::OnStart() {
  if (renderDebug && Camera::Main()) Camera::Main()->AfterDraw.Add(this, &SplineTracker::DrawTunnel);
}

void SplineTracker::OnFixedStep() {
  const BakedSpline& path = spline->Baked();
  const Vector3 position = Owner()->Position();
  const int index = mPlace.pointIndex;
  // On the first step, or 100 or more away from the last sample, the old index is no guide, and
  // Search gets zeros in place of a window. Otherwise it looks only around that index: from 40,
  // with the defaults, between 38 and 45.
  const bool isLost =
      std::exchange(mFirstUpdate, false) || glm::distance(position, path.GetPointPos(index)) >= 100;
  mPlace =
      isLost ? path.Search(position, 0, 0) : path.Search(position, index - searchBack, index + searchAhead);
}

void SplineTracker::DrawTunnel() {
  SplineRenderer().RenderTunnelAtTime(spline->Baked(), GetTime());
}

// ---- DragTowardsSpline

void DragTowardsSpline::OnStart() {
  if (Get<SplineTracker>()->renderDebug && Camera::Main())
    Camera::Main()->AfterDraw.Add(this, &DragTowardsSpline::DrawForces);
}

void DragTowardsSpline::OnFixedStep() {
  const Ref tracker = Get<SplineTracker>();
  const SplineSample at = tracker->GetPoint();
  const Vector3 position = Owner()->Position();
  const float distance = glm::distance(position, at.pos);
  // The boost is 1 at the inner size and 0 at the outer one: with sizes 4 and 8, a distance of 6
  // gives 0.5. The test for above zero also keeps a negative base out of the power.
  const float boost = 1 - InverseLerp(at.innerSize, at.outerSize, distance);
  mBoost = boost > 0 ? at.tangent * boostForce * std::pow(boost, boostPower) : Vector3(0);
  mTarget = tracker->PositionAheadOnSpline(pullAhead);
  // At the outer size the pull is exactly pullForce. It is zero when the object is already at its
  // target, as there would be no direction to normalise below.
  const float pull =
      distance > 0 && mTarget != position ? pullForce * std::pow(distance / at.outerSize, pullPower) : 0;
  mPull = pull != 0 ? glm::normalize(mTarget - position) * pull : Vector3(0);

  // With a mass of one, force counts as acceleration. The velocity is changed first, and the
  // position then moves by the new one.
  mVelocity += (mBoost + mPull) * Time::Delta();
  // An arm crossed with a force gives a turning force, so a pull to one side swings the nose that
  // way.
  mSpin += glm::cross(Owner()->Forward() * applyAhead, mPull) * Time::Delta();
  Owner()->SetPosition(position + mVelocity * Time::Delta());
  Owner()->SetRotation(Quaternion(mSpin * Time::Delta()) * Owner()->Rotation());
}

void DragTowardsSpline::DrawForces() {
  const Vector3 position = Owner()->Position();
  // One named renderer gathers all three lines and draws them when the function ends.
  SplineRenderer lines;
  lines.Line(position, position + mBoost, SplineRenderer::kRed);
  lines.Line(position, mTarget, Colours::White);
  lines.Line(position, position + mPull, SplineRenderer::kBlue);
}
