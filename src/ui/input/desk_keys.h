// The keys and the wheel that stand in for fingers. The shared controls read them here, so no screen has to:
//
//   Enter          a popup's confirming button; else a button with PressedByEnter, or the chosen tile; else a Tap
//   arrows, wheel  the next tile of a list; else a Flick
//   wheel          a Pinch, where somebody listens to that and the mouse isn't over a list
//
// Whoever asks first in a frame takes the press, so that it acts once.
#pragma once

#include "engine/base/maths.h"
#include "engine/object/object.h"

class DeskKeys {
 public:
  static bool TakeEnter();
  static bool TakeEnterForPopUp();  // the others don't get it while there is one
  // -1, 0 or 1, to the right and upwards. An arrow that is held repeats.
  static int TakeAcross();
  static int TakeAcrossForPopUp();
  static int TakeUpwards();
  static bool IsHeldAcross();  // more steps may come
  static float TakeWheel();    // notches away from the player

  // While a car is driven, a key is remapped or text is typed, only popups hear these keys. It ends with whoever
  // has asked for it, at the latest.
  static void SetSuspended(Object* by, bool suspended);
  static bool IsSuspended();
};
