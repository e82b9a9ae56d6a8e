/*
 * Evaluates a curve by finding the two keys around a time and blending their values and slopes
 * with a cubic Hermite polynomial. The constructor and Add keep mKeys in order of time, which the
 * binary search in At relies on. Linear and EaseInOut build curves of two keys, and SmoothKey
 * works out tangents in a list of keys before it becomes a curve.
 */
#include "engine/base/curve.h"

#include <algorithm>
#include <cmath>

Curve::Curve(std::vector<CurveKey> keys) : mKeys(std::move(keys)) {
  // Stable, so keys with the same time keep the order in which they were given.
  std::stable_sort(mKeys.begin(), mKeys.end(),
                   [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; });
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
  const float slope = fromTime == toTime ? 0.0f : (toValue - fromValue) / (toTime - fromTime);
  return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue) {
  return Curve({{fromTime, fromValue, 0, 0}, {toTime, toValue, 0, 0}});
}

// Expects the keys in order of time. A key at either end takes the slope of its only neighbour; a
// lone key gets 0.
void Curve::SmoothKey(std::vector<CurveKey>& keys, size_t place) {
  const auto slope = [&keys](size_t from, size_t to) {
    const float time = keys[to].Time - keys[from].Time;
    return time > 0 ? (keys[to].Value - keys[from].Value) / time : 0.0f;
  };
  const float before = place > 0 ? slope(place - 1, place) : 0;
  const float after = place + 1 < keys.size() ? slope(place, place + 1) : before;
  const float first = place > 0 ? before : after;
  const float gentler = std::min(std::fabs(first), std::fabs(after));
  const float middle = (first + after) / 2;
  // The mean slope is held to three times the gentler one, which keeps the cubic between its keys:
  // slopes 1 and 9 have the mean 5, but give 3. Opposite signs, or a slope of 0, give 0.
  const float tangent =
      first * after <= 0 ? 0 : std::copysign(std::min(std::fabs(middle), 3 * gentler), middle);
  keys[place].TangentIn = keys[place].TangentOut = tangent;
}

void Curve::Add(CurveKey key) {
  mKeys.insert(std::upper_bound(mKeys.begin(), mKeys.end(), key,
                                [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; }),
               key);
}

float Curve::At(float time) const {
  if (mKeys.empty()) return 0.0f;
  // Written as a negation so that NaN ends here, too, instead of reaching the search.
  if (!(time > mKeys.front().Time)) return mKeys.front().Value;
  if (time >= mKeys.back().Time) return mKeys.back().Value;
  const auto next = std::upper_bound(mKeys.begin(), mKeys.end(), time,
                                     [](float t, const CurveKey& key) { return t < key.Time; });
  // The checks above leave a key on both sides, and a.Time <= time < b.Time, so length is above 0.
  const CurveKey& a = next[-1];
  const CurveKey& b = next[0];
  const float length = b.Time - a.Time;
  if (std::isinf(a.TangentOut) || std::isinf(b.TangentIn)) return a.Value;
  const float t = (time - a.Time) / length;
  const float t2 = t * t;
  const float t3 = t2 * t;
  // Tangents are slopes per unit of time while t runs from 0 to 1, hence the factor length.
  return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * (a.TangentOut * length) +
         (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * (b.TangentIn * length);
}
