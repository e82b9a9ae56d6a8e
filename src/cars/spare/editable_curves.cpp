/*
 * Builds curves from lists of keys: some from fixed points, one from a formula, one by scaling
 * another curve. Keys are made from a time and a value alone, so anything else that a key holds
 * takes its default, also in a scaled copy.
 */
#include "cars/spare/editable_curves.h"

#include <utility>

static Curve Through(std::initializer_list<std::pair<float, float>> points) {
  std::vector<CurveKey> keys;
  for (const auto& [time, value] : points) keys.push_back({.Time = time, .Value = value});
  return Curve(std::move(keys));
}

// From 0 to 7500 with a maximum of 300 and 5 keys, the times are 0, 1875, 3750, 5625 and 7500, and
// the values 0, 225, 300, 225 and 0. It needs at least two keys and two different ends, since it
// divides by numKeys - 1 and by half the width. With an even number of keys, none stands on the
// peak.
Curve EditableTorqueCurve::CreateApproxBellCurve(float minTime, float maxTime, float maxValue, int numKeys) {
  const float half = (maxTime - minTime) * 0.5f;
  std::vector<CurveKey> keys;
  for (int i = 0; i < numKeys; i++) {
    const float time =
        (maxTime - minTime) / static_cast<float>(numKeys - 1) * static_cast<float>(i) + minTime;
    // From -1 at the left end through 0 in the middle to 1 at the right.
    const float away = (time - minTime - half) / half;
    keys.push_back({.Time = time, .Value = maxValue - away * away * maxValue});
  }
  return Curve(std::move(keys));
}

Curve EditableTorqueCurve::MultiplyCurve(const Curve& curve, float multiplier) {
  std::vector<CurveKey> keys;
  for (const CurveKey& key : curve.Keys())
    keys.push_back({.Time = key.Time, .Value = key.Value * multiplier});
  return Curve(std::move(keys));
}

// Full grip at each key, so wheelspin costs nothing until the curve is edited.
Curve EditableWheelSpinVsTyreGripCurve::Default() {
  return Through({{0, 1}, {0.2f, 1}, {0.4f, 1}, {0.6f, 1}, {0.8f, 1}, {1, 1}});
}

Curve EditableRPMVsExtraWheelSpinCurve::Default() {
  return Through({{0, 0},
                  {0.1f, 0},
                  {0.2767f, 0.027f},
                  {0.4555f, 0.0388f},
                  {0.7316f, 0.061f},
                  {0.9196f, 0.0813f},
                  {1, 0.1161f}});
}

// Each step of 50 adds one more than the step before: 5, 6, 7 and so on up to 15.
Curve EditableEngineConsumablePowerCurve::Default() {
  return Through({{100, 50},
                  {150, 55},
                  {200, 61},
                  {250, 68},
                  {300, 76},
                  {350, 85},
                  {400, 95},
                  {450, 106},
                  {500, 118},
                  {550, 131},
                  {600, 145},
                  {650, 160}});
}
