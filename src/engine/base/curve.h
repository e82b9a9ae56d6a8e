// A curve through keys: each with a time, a value and the slopes before and after it. Held beyond its ends.
#pragma once

#include <cstddef>
#include <vector>

struct CurveKey {
  float Time = 0, Value = 0, TangentIn = 0, TangentOut = 0;  // an infinite tangent makes a step

  bool operator==(const CurveKey&) const = default;
};

class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys);
  static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
  static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);
  // Gives a key the slope towards its neighbours, flat where the curve turns, so that it never swings past
  // its keys.
  static void SmoothKey(std::vector<CurveKey>& keys, size_t place);

  float At(float time) const;  // 0 without keys
  const std::vector<CurveKey>& Keys() const { return mKeys; }
  bool Empty() const { return mKeys.empty(); }
  float LastTime() const { return mKeys.empty() ? 0.0f : mKeys.back().Time; }
  void Add(CurveKey key);  // kept in order of time

  bool operator==(const Curve&) const = default;

 private:
  std::vector<CurveKey> mKeys;
};
