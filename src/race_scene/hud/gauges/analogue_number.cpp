/*
 * Rolls digits towards those of Value in steps of a sixtieth of a second. OnFrame makes the steps
 * that are due; UpdateDigits splits Value into digits and lets Roll move them, and UpdateUVs then
 * shows the place on the strip that each has reached. The digits must be there before either runs,
 * so OnStart sizes the list to the sprites.
 */
#include "race_scene/hud/gauges/analogue_number.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"

COMPONENT(AnalogueNumber)

static constexpr float kStepsPerSecond = 60;

void AnalogueNumber::OnStart() {
  mDigits.resize(DigitSprites.size());
  UpdateDigits();
  UpdateUVs();
}

void AnalogueNumber::OnFrame() {
  // To the nearest step, so that frames of about that length make one each.
  for (mOwedSteps += Time::Delta() * kStepsPerSecond; mOwedSteps > 0.5f; --mOwedSteps) UpdateDigits();
  UpdateUVs();
}

void AnalogueNumber::UpdateDigits() {
  // An unchanged Value keeps the last direction, as the digits may still be rolling towards it.
  if (Value != mLastValue) mRollDirection = Value > mLastValue ? 1 : -1;
  mLastValue = Value;
  int rest = Value;
  for (Digit& digit : mDigits) {
    Roll(digit, rest % DigitsOnStrip);
    rest /= DigitsOnStrip;
  }
}

// The shorter way round the strip.
float AnalogueNumber::WayBetween(float position, int target) const {
  // From 9 to 1 on a strip of ten the difference is -8, and the remainder makes it 2: two digits
  // onwards, through 0.
  return std::remainder(static_cast<float>(target) - position, static_cast<float>(DigitsOnStrip));
}

void AnalogueNumber::Roll(Digit& digit, int target) const {
  if (std::exchange(digit.Target, target) != target) digit.TimesCrossed = 0;
  const float before = WayBetween(digit.Position, target);
  const float direction =
      before == 0 || BounceCount != 0 ? glm::sign(before) : static_cast<float>(mRollDirection);
  // Speed is gained towards the target, so a digit that has passed it is slowed and comes back.
  digit.Speed = Clamp(digit.Speed + direction * Inertia / kStepsPerSecond, -InertiaMax, InertiaMax);
  digit.Position += digit.Speed;
  const bool hasCrossed = before != 0 && before * WayBetween(digit.Position, target) <= 0;
  // With a BounceCount of 1 the first crossing lets the digit swing past, and the second one stops
  // it exactly on the target.
  if (hasCrossed && ++digit.TimesCrossed > BounceCount) {
    digit.Speed = 0;
    digit.Position = static_cast<float>(target);
  }
  digit.Position = std::fmod(digit.Position, static_cast<float>(DigitsOnStrip));
}

void AnalogueNumber::UpdateUVs() {
  int rest = Value;
  for (size_t place = 0; place < mDigits.size(); ++place, rest /= DigitsOnStrip) {
    Sprite& sprite = *DigitSprites[place];
    const auto width = static_cast<float>(sprite.Picture->Width());
    const auto height = static_cast<float>(sprite.Picture->Height());
    const float cell = height / static_cast<float>(DigitsOnStrip);
    // On a strip 1000 high with ten digits, position 3 gives 4 * 100 less an offset of 8, so 392.
    sprite.Window = {0, (mDigits[place].Position + 1) * cell - vOffset * height, width, cell};
    // The units keep full opacity, so that a Value of 0 can still be read. For 42 on three digits
    // the rest is 42, 4 and 0, and just the third is a leading zero.
    sprite.Tint.A = place > 0 && rest == 0 ? LeadingZeroOpacity : 1;
  }
}
