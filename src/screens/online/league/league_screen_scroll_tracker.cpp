/*
 * Eases the height of its object towards Target on each frame, and follows the finger instead
 * while a drag lasts. Both ways go through Track, which keeps the height between Min and Max; Min
 * must not exceed Max. Gestures are switched on at creation, and the former setting returns at the
 * end.
 */
#include "screens/online/league/league_screen_scroll_tracker.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/time.h"
#include "ui/input/gesture_event_system.h"
#include "ui/input/touch_manager.h"

COMPONENT(LeagueScreenScrollTracker)

using Tracker = LeagueScreenScrollTracker;

void Tracker::OnCreate() {
  mGesturesWereEnabled = TouchManager::Instance()->GesturesEnabled();
  TouchManager::Instance()->SetGesturesEnabled(true);
  const Ref gestures = GestureEventSystem::Instance();
  gestures->Drag.Add(this, &Tracker::OnDragStart);
  gestures->DragUpdate.Add(this, &Tracker::OnDragUpdate);
  gestures->DragComplete.Add(this, &Tracker::OnDragEnd);
}

void Tracker::OnDestroy() {
  if (const Ref touches = TouchManager::IfThere()) touches->SetGesturesEnabled(mGesturesWereEnabled);
}

void Tracker::OnFrame() {
  if (!mIsDragging) Track(Target, Damping);
}

void Tracker::OnDragUpdate(GenericTouch touch) {
  // At 60 frames a second this covers about 0.83 of the distance per frame, against 0.1 with the
  // usual damping of 6.
  constexpr float kUnderTheFinger = 50;
  Track(Owner()->LocalPosition().y + touch.DeltaPosition.y / kPixelsPerUnit, kUnderTheFinger);
}

void Tracker::SetToTarget() {
  SceneObjectHelper::SetLocalY(Owner(), std::clamp(Target, Min, Max));
}

void Tracker::Track(float target, float damping) {
  constexpr float kPixel = 0.005f;
  const float from = Owner()->LocalPosition().y, to = std::clamp(target, Min, Max);
  // Easing alone would only creep closer, so the last 0.005 is jumped.
  SceneObjectHelper::SetLocalY(Owner(),
                               std::abs(to - from) < kPixel ? to : Lerp(from, to, Time::Delta() * damping));
}
