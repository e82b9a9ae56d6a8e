/*
 * Reports an Escape press once in a frame by remembering the number of the frame that took it.
 */
#include "ui/input/back_button.h"

#include "engine/input/input.h"
#include "engine/object/time.h"

bool BackButtonPressed() {
  static uint64_t takenInFrame = 0;
  if (!Input::IsPressed(Key::Escape) || takenInFrame == Time::FrameCount()) return false;
  takenInFrame = Time::FrameCount();
  return true;
}
