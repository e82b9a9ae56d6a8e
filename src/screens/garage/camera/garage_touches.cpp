#include "screens/garage/camera/garage_touches.h"

#include <algorithm>

#include "engine/input/input.h"

namespace {

constexpr float kLongestTap = 0.2f, kPauseAfterTap = 0.6f;

}  // namespace

std::vector<Vector2> GarageTouches::Fingers() {
  std::vector<Vector2> fingers;
  for (const Touch& touch : Input::Touches())
    if (touch.Phase != TouchPhase::Ended && touch.Phase != TouchPhase::Canceled)
      fingers.push_back(touch.Position);
  return fingers;
}

GarageTouches::InputType GarageTouches::Read(std::span<const Vector2> fingers, bool isFirstUsable,
                                             float seconds) {
  mPause = std::max(mPause - seconds, 0.0f);
  if (const InputType pinch = CheckForPinch(fingers); pinch != InputType::None) return pinch;
  if (mPause > 0 || mPinchStartDistance) return InputType::None;
  return CheckForTap(!fingers.empty() && isFirstUsable ? std::optional(fingers[0]) : std::nullopt, seconds);
}

GarageTouches::InputType GarageTouches::CheckForPinch(std::span<const Vector2> fingers) {
  if (fingers.size() != 2) {
    mPinchStartDistance.reset();
    return InputType::None;
  }
  mPress.reset();  // the first of the two was no tap
  const float distance = glm::distance(fingers[0], fingers[1]);
  if (!mPinchStartDistance) mPinchStartDistance = distance;
  const float opened = distance - *mPinchStartDistance;
  if (std::abs(opened) <= mLimits.PinchPixels) return InputType::None;
  mPinchStartDistance.reset();
  mPause = mLimits.PauseAfterPinch;
  return opened < 0 ? InputType::Pinch : InputType::Split;
}

GarageTouches::InputType GarageTouches::CheckForTap(std::optional<Vector2> finger, float seconds) {
  if (finger)
    mPress = mPress ? Press{mPress->Start, *finger, mPress->Seconds + seconds} : Press{*finger, *finger};
  if (!mPress) return InputType::None;
  const bool mayBeTap =
      glm::distance(mPress->Start, mPress->Last) < mLimits.TapPixels && mPress->Seconds < kLongestTap;
  if (!finger) mPress.reset();
  if (!mayBeTap) return InputType::Touched;
  if (finger) return InputType::None;
  mPause = kPauseAfterTap;
  return InputType::Tap;
}
