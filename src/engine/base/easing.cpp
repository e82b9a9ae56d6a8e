/*
 * Each curve is a closed formula in t and keeps no state. Apart from the sine, the curves that
 * ease at both ends are joined by InOut from their own In and Out, so a change to either half
 * shows in the joined curve too.
 */
#include "engine/base/easing.h"

#include <cmath>

#include "engine/base/maths.h"

namespace {

// The first half of the time eases in, the second half out.
template <class In, class Out>
float InOut(float t, In in, Out out) {
  // Each half runs at double speed and half height: for the cubic, t = 0.25 gives 0.5 * 0.125 =
  // 0.0625, and t = 0.75 gives 0.5 * 0.875 + 0.5 = 0.9375.
  return t < 0.5f ? 0.5f * in(2 * t) : 0.5f * out(2 * (t - 0.5f)) + 0.5f;
}

}  // namespace

float Easing::SineIn(float t) {
  return 1 - std::cos(t * kPi * 0.5f);
}
float Easing::SineOut(float t) {
  return std::sin(t * kPi * 0.5f);
}
float Easing::SineInOut(float t) {
  return -0.5f * (std::cos(kPi * t) - 1);
}

float Easing::CubicIn(float t) {
  return t * t * t;
}
float Easing::CubicOut(float t) {
  return CubicIn(t - 1) + 1;
}
float Easing::CubicInOut(float t) {
  return InOut(t, CubicIn, CubicOut);
}

float Easing::ExpoIn(float t) {
  return std::pow(2.0f, 10 * (t - 1));
}
float Easing::ExpoOut(float t) {
  return 1 - std::pow(2.0f, -10 * t);
}
float Easing::ExpoInOut(float t) {
  return InOut(t, ExpoIn, ExpoOut);
}

float Easing::BackIn(float t, float overshoot) {
  return t * t * ((overshoot + 1) * t - overshoot);
}
float Easing::BackOut(float t, float overshoot) {
  const float u = t - 1;
  return u * u * ((overshoot + 1) * u + overshoot) + 1;
}
float Easing::BackInOut(float t, float overshoot) {
  return InOut(
      t, [=](float u) { return BackIn(u, overshoot); }, [=](float u) { return BackOut(u, overshoot); });
}

float Easing::BounceOut(float t) {
  // This is 2.75 squared, with which a parabola from 0 reaches 1 at t = 4/11. The heights make
  // neighbouring arcs meet at 1: at 4/11 the second one gives 0.25 + 0.75.
  constexpr float kSteepness = 7.5625f;
  const auto bounce = [t](float middle, float height) {
    return kSteepness * (t - middle) * (t - middle) + height;
  };
  if (t < 4 / 11.0f) return bounce(0, 0);
  if (t < 8 / 11.0f) return bounce(6 / 11.0f, 0.75f);
  if (t < 10 / 11.0f) return bounce(9 / 11.0f, 0.9375f);
  return bounce(10.5f / 11.0f, 0.984375f);
}
float Easing::BounceIn(float t) {
  return 1 - BounceOut(1 - t);
}
float Easing::BounceInOut(float t) {
  return InOut(t, BounceIn, BounceOut);
}

namespace {

constexpr float kSwing = 0.3f;  // the time of one swing; it starts a quarter of it late

float Swing(float t) {
  return std::sin((t - kSwing / 4) * (2 * kPi) / kSwing);
}

}  // namespace

float Easing::ElasticIn(float t) {
  return -(std::pow(2.0f, 10 * (t - 1)) * Swing(t - 1));
}
float Easing::ElasticOut(float t) {
  // At t = 0 the swing stands at -1, so the sum starts at 0.
  return std::pow(2.0f, -10 * t) * Swing(t) + 1;
}
float Easing::ElasticInOut(float t) {
  return InOut(t, ElasticIn, ElasticOut);
}
