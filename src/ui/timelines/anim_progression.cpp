/*
 * Signs a variable on with the AnimElement of its own object and bends that element's ratio into a
 * curve. The element then calls Reset or SetRatio, and AnimVariable blends its start and end by
 * what Progress returns.
 */
#include "ui/timelines/anim_progression.h"

COMPONENT(AnimProgression)

namespace {

float EaseInOut(float x, float power) {
  // With a power of 2, x = 0.25 gives 0.0625 / (0.0625 + 0.5625) = 0.1, and x = 0.75 gives 0.9.
  const float rising = std::pow(x, power);
  return rising / (rising + std::pow(1 - x, power));
}

}  // namespace

void AnimProgression::OnCreate() {
  mElement = Get<AnimElement>();
  if (mElement) mElement->RegisterVariable(this);
}

float AnimProgression::Progress(float ratio) const {
  const float r = Clamp01(ratio), power = ProgressionArgument;
  switch (Progression) {
    case eProgressionType::Linear:
      return r;
    case eProgressionType::Power:
      return std::pow(r, power);
    case eProgressionType::EaseIn:
      // EaseIn stretches the lower half of the S-curve over the whole way, EaseOut the upper half.
      // Halfway with a power of 2 they give 0.2 and 0.8.
      return 2 * EaseInOut(r / 2, power);
    case eProgressionType::EaseOut:
      return (EaseInOut(r / 2 + 0.5f, power) - 0.5f) * 2;
    case eProgressionType::EaseInOut:
      return EaseInOut(r, power);
    case eProgressionType::Sinusoidal:
      return 0.5f - std::cos(r * kPi) * 0.5f;
  }
  throw std::logic_error("Unknown progression type " + EnumName(Progression));
}
