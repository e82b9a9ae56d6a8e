// A smooth path through points of the scene, and the same path as samples a metre apart, along which things
// travel at an even speed.
#pragma once

#include <optional>

#include "engine/object/component.h"

class Spline;

// On a child of the spline's object.
class SplinePoint : public Component {
 public:
  float innerSize = 1, outerSize = 2;  // radii of the tunnel around the path
  float speed = 1;                     // a factor for what travels here

  FIELDS(Component, innerSize, outerSize, speed)
};

struct SplineSample {
  float globalT = 0;  // 0 at the first point, and 1 more at each of the next
  Vector3 pos{0}, tangent{0};
  float innerSize = 0, outerSize = 0, speed = 0;
};

// Its t goes from 0 to 1 over the samples.
class BakedSpline {
 public:
  struct Place {
    int pointIndex = 0;
    float mu = 0;  // of the way to the next sample
  };

  explicit BakedSpline(const Spline& spline);

  int Count() const { return static_cast<int>(points.size()); }
  int FixupIndex(int index) const { return (index % Count() + Count()) % Count(); }
  float DistanceToT(float distance) const { return distance / length; }
  float PointToT(Place place) const {
    return (static_cast<float>(place.pointIndex) + place.mu) / static_cast<float>(Count());
  }
  Vector3 GetPointPos(int index) const { return At(index).pos; }
  SplineSample GetPoint(float t) const;  // the last one beyond the end
  SplineSample GetPoint(Place place) const;
  SplineSample GetPointAhead(float t, float distance) const;  // goes round past the end
  // The nearest place from one sample to another, or else anywhere.
  Place Search(Vector3 pos, int start, int end) const;

  std::vector<SplineSample> points;
  float length = 0;

 private:
  const SplineSample& At(int index) const { return points[static_cast<size_t>(FixupIndex(index))]; }
  std::optional<Place> SearchBetween(Vector3 pos, int start, int end) const;
};

class Spline : public Component {
 public:
  float MaxT() const { return static_cast<float>(points.size()) - (closed ? 0 : 1); }
  float GetPointTime(const SplinePoint* point) const;  // -1 for another's
  SplineSample GetSplineData(float globalT) const;
  Vector3 GetSplinePoint(float globalT) const { return GetSplineData(globalT).pos; }
  Vector3 GetSplineTangent(float globalT) const { return GetSplineData(globalT).tangent; }
  float FindNearestTime(Vector3 position) const;  // to a tenth

  const BakedSpline& Baked();  // made when it is first asked for: points that move later don't change it
  void ResetBakedSpline() { mBaked.reset(); }

  // While a camera draws; each only where its field says so.
  void DrawSpline() const;
  void DrawTunnel();
  void DrawBakedSpline();

  std::vector<Ref<SplinePoint>> points;  // two or more; left out, those of its children
  bool closed = false;
  bool renderSpline = true, renderTunnel = true, renderBakedSpline = false;

 private:
  void OnCreate() override;
  void OnStart() override { ResetBakedSpline(); }

  std::optional<BakedSpline> mBaked;

  FIELDS(Component, points, closed, renderSpline, renderTunnel, renderBakedSpline)
};
