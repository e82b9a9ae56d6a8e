// What moves along a spline, or keeps to one.
// Would be used by scenes in which something flies along a spline.
#pragma once

#include "race_scene/cameras/base_behaviour.h"
#include "race_scene/strip/spline.h"

// Takes a shot's camera along, and holds it at the end.
class FollowSpline : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState& state) override;

  Ref<Spline> spline;
  float speed = 5;       // metres a second
  bool rotation = true;  // it looks where it goes
  float rotationLookAhead = 1;
  float PercentageToStartAlongSpline = 0;

 private:
  float mRatioAlongSpline = 0;
  Vector3 mLastDirection{0};

  FIELDS(BaseBehaviour, spline, speed, rotation, rotationLookAhead, PercentageToStartAlongSpline)
};

// Knows how far along the spline its object is.
class SplineTracker : public Component {
 public:
  int GetCurrentPointIndex() const { return mPlace.pointIndex; }
  float GetTime() const { return spline->Baked().PointToT(mPlace); }
  SplineSample GetPoint() const { return spline->Baked().GetPoint(mPlace); }
  SplineSample GetPoint(float ahead) const { return spline->Baked().GetPointAhead(GetTime(), ahead); }
  Vector3 PositionOnSpline() const { return GetPoint().pos; }
  Vector3 PositionAheadOnSpline(float distance) const { return GetPoint(distance).pos; }

  Ref<Spline> spline;
  int searchAhead = 5, searchBack = 2;  // samples
  bool renderDebug = false;

 private:
  void OnStart() override;
  void OnFixedStep() override;
  void DrawTunnel();

  BakedSpline::Place mPlace;
  bool mFirstUpdate = true;

  FIELDS(Component, spline, searchAhead, searchBack, renderDebug)
};

// Drives its object, a body of one kilogram, on inside the tunnel and pulls it back to the path. It needs a
// SplineTracker, with whose debug drawing it shows its forces.
class DragTowardsSpline : public Component {
 public:
  float boostForce = 1, boostPower = 1;
  float pullForce = 1, pullPower = 1;
  float pullAhead = 0;   // towards the place so much further on
  float applyAhead = 1;  // it is pulled so far in front of its middle, which turns it

 private:
  void OnStart() override;
  void OnFixedStep() override;
  void DrawForces();

  Vector3 mBoost{0}, mPull{0}, mTarget{0};
  Vector3 mVelocity{0}, mSpin{0};

  FIELDS(Component, boostForce, boostPower, pullForce, pullPower, pullAhead, applyAhead)
};
