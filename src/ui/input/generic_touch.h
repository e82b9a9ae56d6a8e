// One finger over its whole way on the screen, as gestures and lists see it. Places are in the screen's pixels. Its age
// counts frames, each as one fixed step.
#pragma once

#include "engine/input/input.h"

struct GenericTouch {
  int TouchID = -1;  // 1, 2, 3... over the whole run
  int FingerIndex = -1;
  Vector2 Position{0}, StartPosition{0}, DeltaPosition{0};
  Vector2 Velocity{0};  // pixels in a second
  Vector2 SnapshotPositionNew{0},
      SnapshotPosition{0};  // at the latest tenth of a second, and at the one before
  float SnapshotTime = 0, TotalTime = 0;
  TouchPhase Phase = TouchPhase::Began;
  bool IsFromKeys = false;  // a key or the wheel stands in for it: it is in the middle, and means no place
  bool VALID =
      false;  // false for the empty one, and for a finger that has been down while a popup had the input

  Vector2 Displacement() const { return Position - StartPosition; }
  float TotalDisplacement() const { return glm::length(Displacement()); }
  Vector2 AverageEndingVelocity() const { return (Position - SnapshotPosition) / (SnapshotTime + 0.1f); }

  // This frame's record of a finger, which goes on from the last frame's.
  static GenericTouch Follow(const Touch& finger, const std::vector<GenericTouch>& lastFrame);
};
