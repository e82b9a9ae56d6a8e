// Tells of taps, flicks and drags of a single finger. TouchManager recognises them.
//
// On the frame in which a drag begins come Drag and DragUpdate; on the one in which the finger lifts, a Flick or Tap
// when there was one, then DragComplete.
#pragma once

#include "engine/object/component.h"
#include "ui/generic_touch.h"

class GestureEventSystem : public Component {
 public:
  static GestureEventSystem* Instance();

  Event<GenericTouch> Tap, Flick, Drag, DragUpdate, DragComplete;

 private:
  void OnCreate() override;
};
