// One frame, from the input to the drawn picture: the order that everything in the game relies on.
#pragma once

#include <functional>

#include "engine/base/background.h"
#include "engine/object/event.h"

class Frame {
 public:
  // Runs one frame that took this long. It counts as 1/3 s at most.
  static void Run(double realSeconds);

  // Moments to which the engine's other layers and the game belong, in the order of the frame.
  static Event<> Input;         // what the player did is read
  static Event<> Gestures;      // after frame hooks and routines: touches become gestures,
  static Event<> Clicks;        // buttons are clicked,
  static Event<> ScreenChange;  // and the screen that was asked for is built
  static Event<> InputOver;     // this frame's key presses are over
  static Event<> Animate;       // clips and particles advance
  static Event<> Draw;          // cameras draw
  static Event<> AfterDraw;     // once, whatever the cameras do
  static Event<> Ended;         // after routines that wait for the end of the frame

  // The window: closing it pauses first.
  static void SetPaused(bool paused);
  static void SetFocus(bool focused);
};

// Work that other threads hand over runs at the start of the next frame. It holds values, never a pointer to
// an object: WhenDone is the way back to one.
void RunInFrame(std::function<void()> work);

// Calls `then` with the result of background work, in a later frame.
template <class T>
void WhenDone(const Background<T>& work, const Callback<std::type_identity_t<T>>& then) {
  RunInFrame([work, then] {
    if (work.IsDone())
      then(work.Result());
    else
      WhenDone(work, then);
  });
}
