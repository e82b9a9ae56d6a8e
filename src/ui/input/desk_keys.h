// The keys and the wheel that stand in for fingers. The shared controls read them here, so no screen has to:
//
//   Escape         back; in a popup, no
//   Enter          a popup's chosen button; else a button with PressedByEnter, or the chosen tile; else a Tap
//   arrows, wheel  the next tile of a list, or button of a popup; else a Flick
//   wheel          a Pinch, where somebody listens to that and the mouse isn't over a list
//
// Only whoever has the input gets them, and of several the first who asks: a press acts once. Of several keys in one
// frame only the first counts, and the wheel gives way to them.
#pragma once

#include "ui/input/input_owner.h"

class DeskKeys {
 public:
  static bool TakeEnter(InputOwner by = InputOwner::Screen);
  static bool BackButtonPressed(InputOwner by = InputOwner::Screen);  // takes it, as the others do
  // -1, 0 or 1, to the right and upwards. An arrow that is held repeats.
  static int TakeAcross(InputOwner by = InputOwner::Screen);
  static int TakeUpwards(InputOwner by = InputOwner::Screen);
  static bool IsHeldAcross();  // more steps may come
  static float TakeWheel();    // notches away from the player
};
