/*
 * Builds this frame's record of a finger from its present state and its record in the last frame's
 * list. A finger that begins gets a new ID. One whose former record is absent, ended or invalid
 * gets the empty record, and so stays invalid until it begins again.
 */
#include "ui/input/generic_touch.h"

#include <algorithm>

#include "engine/object/time.h"

namespace {

constexpr float kTimeBetweenSnapshots = 0.1f;

int gLastTouchID = 0;

}  // namespace

GenericTouch GenericTouch::Follow(const Touch& finger, const std::vector<GenericTouch>& lastFrame) {
  if (finger.Phase == TouchPhase::Began) {
    GenericTouch touch;
    touch.TouchID = ++gLastTouchID;
    touch.FingerIndex = finger.Finger;
    touch.Position = touch.StartPosition = touch.SnapshotPositionNew = touch.SnapshotPosition =
        finger.Position;
    touch.VALID = true;
    return touch;
  }
  const auto former = std::find_if(lastFrame.begin(), lastFrame.end(), [&](const GenericTouch& touch) {
    return touch.FingerIndex == finger.Finger;
  });
  if (former == lastFrame.end() || former->Phase == TouchPhase::Ended || !former->VALID) return {};

  GenericTouch touch = *former;
  touch.TotalTime += Time::FixedDelta();
  touch.DeltaPosition = finger.Position - former->Position;
  touch.Velocity = touch.DeltaPosition / Time::FixedDelta();
  touch.Position = finger.Position;
  touch.Phase = finger.Phase;
  // The newer snapshot becomes the older one and the present place the newer. At a TotalTime of
  // 0.12, SnapshotTime goes to 0.1 and SnapshotPosition is still the start.
  if (touch.TotalTime - touch.SnapshotTime > kTimeBetweenSnapshots) {
    touch.SnapshotTime += kTimeBetweenSnapshots;
    touch.SnapshotPosition = former->SnapshotPositionNew;
    touch.SnapshotPositionNew = touch.Position;
  }
  return touch;
}
