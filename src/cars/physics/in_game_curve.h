// A curve as a table of evenly spaced samples, which the car model reads many times in each step.
#pragma once

#include <array>

#include "engine/base/curve.h"

template <int kSamples>
class InGameCurve {
 public:
  void SetFromAnimationCurve(const Curve& curve, float extraMultiplier) {
    if (curve.Empty()) {
      *this = {};
      return;
    }
    minXAxis = curve.Keys().front().Time;
    maxXAxis = curve.LastTime();
    for (int i = 0; i < kSamples; i++) {
      const float x = minXAxis + (maxXAxis - minXAxis) / (kSamples - 1) * static_cast<float>(i);
      values[static_cast<size_t>(i)] = curve.At(x) * extraMultiplier;
    }
  }

  // Sample by sample, whatever x values the other table spans.
  void AddTorqueCurve(const InGameCurve& other) {
    for (size_t i = 0; i < values.size(); i++) values[i] += other.values[i];
  }
  void TakeAwayTorqueCurve(const InGameCurve& other) {
    for (size_t i = 0; i < values.size(); i++) values[i] -= other.values[i];
  }

  // x is 0 at the first sample and 1 at the last. Held above; below, the line through the first two goes on.
  float EvaluateYValueAtNormalisedXValue(float x) const {
    constexpr float kStep = 1.0f / (kSamples - 1);
    // Limited as a float: x can be infinite, and an integer can't.
    const float below = std::floor(x / kStep);
    const int from = below > 0.0f ? static_cast<int>(std::fmin(below, kSamples - 1)) : 0;
    const int to = from + 1 < kSamples ? from + 1 : from;
    const float t = (x - kStep * static_cast<float>(from)) / kStep;
    return (1.0f - t) * values[static_cast<size_t>(from)] + t * values[static_cast<size_t>(to)];
  }
  // The same for an x of the curve's own range.
  float EvaluateAt(float x) const {
    if (minXAxis == maxXAxis) return values[0];
    return EvaluateYValueAtNormalisedXValue((x - minXAxis) / (maxXAxis - minXAxis));
  }

  float GetValueAtIndex(int index) const { return values[static_cast<size_t>(index)]; }
  float MinX() const { return minXAxis; }
  float MaxX() const { return maxXAxis; }

 private:
  std::array<float, kSamples> values{};
  float minXAxis = 0, maxXAxis = 0;
};

using InGameTorqueCurve = InGameCurve<200>;                   // foot-pounds over RPM
using InGameWheelSpinVsTyreGripCurve = InGameCurve<100>;      // share of the grip that is left over wheelspin
using InGameWheelSpinVsAccelPenaltyCurve = InGameCurve<100>;  // extra wheelspin over the RPM of the launch
