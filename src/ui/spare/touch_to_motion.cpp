/*
 * Turns one frame's touches into at most one motion. The first finger found in the left quarter
 * chooses the kind, and the movements of the remaining fingers give the direction. One such finger
 * turns or moves, two raise or lower, and other combinations give None.
 */
#include "ui/spare/touch_to_motion.h"

#include <algorithm>
#include <cmath>

#include "engine/app/screen.h"

using enum TouchToMotion::Motions;

namespace {

TouchToMotion::Motions ByDirection(float way, TouchToMotion::Motions negative,
                                   TouchToMotion::Motions positive) {
  if (way == 0) return None;
  return way < 0 ? negative : positive;
}

}  // namespace

TouchToMotion::Motions TouchToMotion::Calculate(const std::vector<GenericTouch>& touches) {
  // On a screen 2000 wide, a finger at x 499 chooses and one at 500 doesn't.
  const auto chooser = std::ranges::find_if(
      touches, [](const GenericTouch& touch) { return touch.Position.x < 0.25f * float(Screen::Width()); });
  if (chooser == touches.end()) return None;
  const MotionSwitches what = chooser->Position.y < 0.5f * float(Screen::Height()) ? MotionSwitches::Rotation
                                                                                   : MotionSwitches::Movement;
  std::vector<Vector2> ways;
  for (const GenericTouch& touch : touches)
    if (&touch != &*chooser) ways.push_back(touch.DeltaPosition);

  if (ways.size() == 1) {
    const Vector2 way = ways[0];
    // The larger part wins: (-6, 4) is sideways and goes left. Equal parts count as vertical.
    const bool isSideways = std::abs(way.x) > std::abs(way.y);
    if (what == MotionSwitches::Rotation)
      return isSideways ? ByDirection(way.x, RotateLeft, RotateRight)
                        : ByDirection(way.y, RotateUp, RotateDown);
    return isSideways ? ByDirection(way.x, MoveLeft, MoveRight)
                      : ByDirection(way.y, MoveBackward, MoveForward);
  }
  if (ways.size() == 2 && what == MotionSwitches::Movement) {
    // Of 3 and -8 the longer is -8, which gives MoveDown; its sign is kept for ByDirection.
    const float longer = std::abs(ways[1].y) > std::abs(ways[0].y) ? ways[1].y : ways[0].y;
    return ByDirection(longer, MoveDown, MoveUp);
  }
  return None;
}
