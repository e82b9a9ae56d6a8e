// Tells what the player wants of the camera in the garage or the showroom: fingers that close or open, the wheel, a drag,
// and a tap that is for no control.
#pragma once

#include <optional>
#include <span>

#include "ui/input/generic_touch.h"

class GarageTouches {
 public:
  enum class InputType { None, Pinch, Split, Tap, Dragged };

  struct Limits {
    float PinchPixels, PauseAfterPinch;
  };

  explicit GarageTouches(Limits limits) : mLimits(limits) {}
  static std::vector<Vector2> Fingers();  // where those are that are down
  void Forget() { *this = GarageTouches(mLimits); }

  // Held however long, and moved no further than a hand does by itself.
  static bool IsTap(const GenericTouch& touch);
  void Note(InputType input) { mNoted = input; }  // what a gesture has told, for the next Read

  InputType Read(std::span<const Vector2> fingers, float seconds);  // once a frame

 private:
  InputType CheckForPinch(std::span<const Vector2> fingers);

  Limits mLimits;
  InputType mNoted = InputType::None;
  std::optional<float> mPinchStartDistance;
  float mPause = 0;  // seconds until a tap counts again
};
