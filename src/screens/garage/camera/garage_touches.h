// Tells what fingers on the garage or the showroom mean: a tap, a drag, or two that close or open.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/base/maths.h"

class GarageTouches {
 public:
  enum class InputType { None, Pinch, Split, Tap, Touched };  // the last is a drag, or a long press

  struct Limits {
    float PinchPixels, TapPixels, PauseAfterPinch;
  };

  explicit GarageTouches(Limits limits) : mLimits(limits) {}
  static std::vector<Vector2> Fingers();  // where those are that are down
  void Forget() { *this = GarageTouches(mLimits); }

  // Once a frame, with the places of all fingers. One at a place that can't be used counts as lifted.
  InputType Read(std::span<const Vector2> fingers, bool isFirstUsable, float seconds);

 private:
  struct Press {
    Vector2 Start, Last;
    float Seconds = 0;
  };
  InputType CheckForPinch(std::span<const Vector2> fingers);
  InputType CheckForTap(std::optional<Vector2> finger, float seconds);

  Limits mLimits;
  std::optional<Press> mPress;
  std::optional<float> mPinchStartDistance;
  float mPause = 0;  // seconds until a finger counts again
};
