// Flies a camera by touch: a finger in the left quarter of the screen chooses between turning (lower half) and moving
// (upper half), and the others show the way.
// Would be used by a free camera on a touch screen.
#pragma once

#include <vector>

#include "ui/input/generic_touch.h"

class TouchToMotion {
 public:
  enum class Motions {
    None,
    MoveLeft,
    MoveRight,
    MoveUp,
    MoveDown,
    MoveForward,
    MoveBackward,
    RotateLeft,
    RotateRight,
    RotateUp,
    RotateDown,
    RotateZleft,
    RotateZRight,
    RotateReset
  };
  enum class MotionSwitches { None, Movement, Rotation };

  // What this frame's fingers ask for.
  static Motions Calculate(const std::vector<GenericTouch>& touches);
};
