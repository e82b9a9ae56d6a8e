/*
 * Turns the fingers of each frame into gestures and limits how often buttons can be pressed.
 * FollowTouches renews the records, Recognise tells of a tap, a flick or the start of a drag, and
 * ContinueDrag follows the finger in mDragID until it lifts. With no finger down, keys and the
 * wheel stand in. Losing the input or switching gestures off ends a running drag. The press pause
 * and the carousel lock are shared by all callers.
 */
#include "ui/input/touch_manager.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/input/desk_keys.h"
#include "ui/input/gesture_event_system.h"

COMPONENT(TouchManager)
COMPONENT(GestureEventSystem)

namespace {

constexpr float kTimeBetweenButtonPresses = 0.33f;
constexpr float kDragDistance = 0.2f * ResolutionManager::PixelDensity;
constexpr float kTapDistance = 0.2f * ResolutionManager::PixelDensity;
constexpr float kFlickVelocity = 0.1f * ResolutionManager::PixelDensity;

// Shared by all buttons and lists of the game.
float gPressPause = 0;  // seconds until the next press counts
// Empty until the first press, so that no early frame passes for one.
std::optional<uint64_t> gFrameOfPress;
bool gCarouselPressed = false;

}  // namespace

void TouchManager::OnCreate() {
  Frame::Gestures.Add(this, &TouchManager::FollowTouches);
}

GenericTouch TouchManager::GetTouchFromIndex(int index) const {
  return index >= 0 && index < static_cast<int>(mTouches.size()) ? mTouches[static_cast<size_t>(index)]
                                                                 : GenericTouch();
}

GenericTouch TouchManager::GetTouchFromTouchID(int id) const {
  const auto found = std::find_if(mTouches.begin(), mTouches.end(),
                                  [id](const GenericTouch& touch) { return touch.TouchID == id; });
  return found == mTouches.end() ? GenericTouch() : *found;
}

void TouchManager::FollowTouches() {
  // Follow needs the former records, so they are set aside before the list is filled anew.
  mLastTouches = std::move(mTouches);
  mTouches.clear();
  const bool hasInput = IsHeardBy(InputOwner::Screen);
  for (const Touch& finger : Input::Touches())
    mTouches.push_back(hasInput ? GenericTouch::Follow(finger, mLastTouches) : GenericTouch());
  if (!hasInput) BreakOffDrag();
  if (hasInput && mGesturesEnabled && GestureEventSystem::IfThere()) {
    // Recognise goes first because it sets the mDragID that ContinueDrag follows; the other way
    // round, the first DragUpdate would come a frame late.
    Recognise();
    ContinueDrag();
    if (mTouches.empty()) RecogniseKeys();
  }
  // Runs down whoever has the input, and stops at exactly 0, which AttemptToUseButton tests for.
  gPressPause = std::max(0.0f, gPressPause - Time::Delta());
}

void TouchManager::Recognise() {
  // With a second finger down nothing new is recognised, but a drag under way goes on by its ID.
  if (mTouches.size() != 1 || !mTouches[0].VALID) return;
  const GenericTouch touch = mTouches[0];
  const Ref gestures = GestureEventSystem::IfThere();
  // Measured straight from the start, not along the way: a finger that returns there before
  // lifting still gives a Tap.
  const float distance = touch.TotalDisplacement();
  if (touch.Phase == TouchPhase::Began) {
    // The exchange below clears this, so a touch begins one drag at most.
    mLookForDragStart = true;
  } else if (touch.Phase == TouchPhase::Ended) {
    if (distance <= kTapDistance)
      gestures->Tap(touch);
    else if (glm::length(touch.AverageEndingVelocity()) >= kFlickVelocity)
      gestures->Flick(touch);
  } else if (distance >= kDragDistance && std::exchange(mLookForDragStart, false)) {
    mDragID = touch.TouchID;  // first: whoever hears of the drag may end it
    mLastOfDrag = touch;
    gestures->Drag(touch);
  }
}

// An arrow brings what lies on its side, as a finger does that flicks the other way.
void TouchManager::RecogniseKeys() {
  constexpr float kFlickLength = 200;
  const Ref gestures = GestureEventSystem::IfThere();
  GenericTouch touch{.Phase = TouchPhase::Ended, .IsFromKeys = true, .VALID = true};
  touch.Position = touch.StartPosition = touch.SnapshotPosition =
      Vector2(Screen::Width(), Screen::Height()) / 2.0f;
  if (DeskKeys::TakeEnter()) return gestures->Tap(touch);

  Vector2 towards(DeskKeys::TakeAcross(), DeskKeys::TakeUpwards());
  if (const float wheel = DeskKeys::TakeWheel(); wheel != 0) {
    if (!gestures->Pinch.Empty()) return gestures->Pinch(wheel);
    towards = Vector2(-1, 1) * (wheel > 0 ? 1.0f : -1.0f);  // back: in a row, and in a column
  }
  if (towards == Vector2(0)) return;
  // The right arrow gives (1, 0): the touch starts 200 to the right of the middle and ends in it,
  // a flick to the left. With SnapshotPosition moved as well, AverageEndingVelocity is -200 / 0.1
  // = -2000 across.
  touch.StartPosition = touch.SnapshotPosition = touch.Position + towards * kFlickLength;
  gestures->Flick(touch);
}

void TouchManager::ContinueDrag() {
  if (mDragID == -1) return;
  const GenericTouch touch = GetTouchFromTouchID(mDragID);
  if (!touch.VALID) return;
  // Kept for BreakOffDrag, which has no valid touch of its own to end the drag with.
  mLastOfDrag = touch;
  if (touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled)
    EndDrag(touch);
  else
    GestureEventSystem::Instance()->DragUpdate(touch);
}

// The button under the finger that lifts must not fire.
void TouchManager::EndDrag(const GenericTouch& touch) {
  // Cleared before anyone is told: a listener that switches gestures off finds no drag to break
  // off, so DragComplete doesn't come twice.
  mDragID = -1;
  if (const Ref gestures = GestureEventSystem::IfThere()) gestures->DragComplete(touch);
  AttemptToUseButton("DRAG END");
}

void TouchManager::BreakOffDrag() {
  if (mDragID == -1) return;
  // The drag ends where it was last seen, without moving its listeners any further.
  mLastOfDrag.DeltaPosition = Vector2(0);
  EndDrag(mLastOfDrag);
}

void TouchManager::SetGesturesEnabled(bool enabled) {
  if (!enabled) BreakOffDrag();
  mGesturesEnabled = enabled;
}

bool TouchManager::AttemptToUseButton(std::string_view) {
  // A press that counts starts a pause of 0.33 seconds, in which others are refused and don't
  // lengthen it.
  if (gPressPause != 0) return false;
  gPressPause = kTimeBetweenButtonPresses;
  gFrameOfPress = Time::FrameCount();
  return true;
}

bool TouchManager::IsPressUnderWay() {
  // True in the frame of the press and the one after: a press in frame 100 counts in 100 and 101.
  return gFrameOfPress && Time::FrameCount() <= *gFrameOfPress + 1;
}

void TouchManager::DisableButtonsFor(float seconds) {
  // A longer pause that is already running isn't cut short.
  gPressPause = std::max(gPressPause, seconds);
}
bool TouchManager::TryAndGetCarouselPressedLock() {
  // The former value decides: the first caller gets true, and later ones false until
  // ReleaseCarouselPressedLock.
  return !std::exchange(gCarouselPressed, true);
}
void TouchManager::ReleaseCarouselPressedLock() {
  gCarouselPressed = false;
}
