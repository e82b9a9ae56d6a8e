/*
 * Turns fingers and noted gestures into one answer a frame about what the camera should do. Note
 * keeps a single input until the next Read, which takes it and measures the fingers as well. A
 * pinch goes before whatever was noted, and starts a pause for taps, as an accepted tap does; a
 * noted drag isn't held back by it. The pause counts down by the seconds that Read is given.
 */
#include "screens/garage/camera/garage_touches.h"

#include <algorithm>

#include "engine/kit/button.h"
#include "engine/object/world.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/base_runtime_control.h"

// A button, a list or a pane.
static bool IsControlAt(Vector2 pixels) {
  if (Button::FindAt(pixels)) return true;
  // Controls are tested in pixels, panes in the world space of the GUI camera.
  if (!GUICamera::IfThere()) return false;
  const auto isHit = [pixels](const BaseRuntimeControl* control) {
    return control->CurrentState() != BaseRuntimeControl::State::Hidden && control->Contains(pixels);
  };
  const Vector3 place = GUICamera::Instance()->ScreenToWorldSpace(pixels, 0);
  const auto isOnPane = [place](const WindowPaneBatched* pane) { return pane->IsSeenAt(place); };
  return std::ranges::any_of(World::FindAll<BaseRuntimeControl>(), isHit) ||
         std::ranges::any_of(World::FindAll<WindowPaneBatched>(), isOnPane);
}

std::vector<Vector2> GarageTouches::Fingers() {
  std::vector<Vector2> fingers;
  for (const Touch& touch : Input::Touches())
    if (touch.Phase != TouchPhase::Ended && touch.Phase != TouchPhase::Canceled)
      fingers.push_back(touch.Position);
  return fingers;
}

bool GarageTouches::IsTap(const GenericTouch& touch) {
  constexpr float kUnsteadyHand = 15;  // pixels
  // Where the touch began decides, so a press that starts on a control is no tap, wherever it
  // ends.
  return touch.TotalDisplacement() <= kUnsteadyHand && !IsControlAt(touch.StartPosition);
}

GarageTouches::InputType GarageTouches::Read(std::span<const Vector2> fingers, float seconds) {
  constexpr float kPauseAfterTap = 0.6f;  // a double click is one
  mPause = std::max(mPause - seconds, 0.0f);
  const InputType noted = std::exchange(mNoted, InputType::None);
  if (const InputType pinch = CheckForPinch(fingers); pinch != InputType::None) return pinch;
  if (noted != InputType::Tap) return noted;
  // mNoted is already emptied, so a tap within the pause is lost, not put off: of two taps 0.3
  // seconds apart the first counts.
  if (mPause > 0) return InputType::None;
  mPause = kPauseAfterTap;
  return noted;
}

GarageTouches::InputType GarageTouches::CheckForPinch(std::span<const Vector2> fingers) {
  if (fingers.size() != 2) {
    mPinchStartDistance.reset();
    return InputType::None;
  }
  const float distance = glm::distance(fingers[0], fingers[1]);
  if (!mPinchStartDistance) mPinchStartDistance = distance;
  const float opened = distance - *mPinchStartDistance;
  // With a limit of 40, fingers that start 200 apart give Split at 241. The start is then dropped
  // and the next frame sets a new one, so a long movement can answer several times.
  if (std::abs(opened) <= mLimits.PinchPixels) return InputType::None;
  mPinchStartDistance.reset();
  mPause = mLimits.PauseAfterPinch;
  return opened < 0 ? InputType::Pinch : InputType::Split;
}
