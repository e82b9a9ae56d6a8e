/*
 * Keeps the number of the frame in which Escape was taken, so later callers in it get false.
 */
#include "ui/input/input_manager.h"

#include "engine/input/input.h"
#include "engine/object/time.h"

namespace {

uint64_t gTakenInFrame = 0;

}  // namespace

bool BackButtonPressed() {
  if (!Input::IsPressed(Key::Escape) || gTakenInFrame == Time::FrameCount()) return false;
  gTakenInFrame = Time::FrameCount();
  return true;
}
