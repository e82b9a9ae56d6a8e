// Tells what fingers on the garage mean: a tap, a drag, or two that close or open.
#pragma once

#include <optional>
#include <span>

#include "engine/base/maths.h"

class GarageTouches {
 public:
  enum class InputType { None, Pinch, Split, Tap, Touched };  // the last is a drag, or a long press

  // Once a frame, with the places of all fingers. One at a place that can't be used counts as lifted.
  InputType Read(std::span<const Vector2> fingers, bool isFirstUsable, float seconds);

 private:
  struct Press {
    Vector2 Start, Last;
    float Seconds = 0;
  };
  InputType CheckForPinch(std::span<const Vector2> fingers);
  InputType CheckForTap(std::optional<Vector2> finger, float seconds);

  std::optional<Press> mPress;
  std::optional<float> mPinchStartDistance;
  float mPause = 0;  // seconds until a finger counts again
};
