// Tells of taps, flicks and drags of a single finger. TouchManager recognises them.
//
// On the frame in which a drag begins come Drag and DragUpdate; on the one in which the finger lifts, a Flick or Tap
// when there was one, then DragComplete. Enter, arrows and the wheel that no control has taken come as a
// Tap or a Flick, too: see desk_keys.h.
#pragma once

#include "core/singleton.h"
#include "ui/input/generic_touch.h"

class GestureEventSystem : public FirstMade<GestureEventSystem> {
 public:
  Event<GenericTouch> Tap, Flick, Drag, DragUpdate, DragComplete;
  Event<float> Pinch;  // by the wheel: notches, positive for coming nearer
};
