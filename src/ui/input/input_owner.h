// Who has the keys, the mouse and what is typed: one at a time. A press belongs to whoever had the input when it went
// down, for as long as it lasts. So nothing is heard below a popup, and nothing acts when that goes.
//
//   if (WhoHasInput() != InputOwner::Screen) return;   // not now
//
// Keys come through DeskKeys and KeyMappings, and fingers through the kit's buttons and TouchManager: all of them ask
// here, so a screen doesn't have to.
#pragma once

#include "engine/input/key.h"

class Component;
class Object;

enum class InputOwner {
  Screen,     // with all that lies on it
  PopUp,      // one that is shown, or waits to be
  Typing,     // a line of text
  KeyChoice,  // a key for the race
  Driving,
  Nobody  // the screen changes in this frame, a race is about to begin, or a picture is being taken
};

InputOwner WhoHasInput();
InputOwner WhoHasInput(const Component& part);  // which of them it is part of: the popup, or else the screen

// Takes it from the screen until this is called with Screen, or until the taker has gone. A popup comes first.
void TakeInput(Object* taker, InputOwner as);

// ---- Presses
bool IsHeardBy(InputOwner owner);  // what went down or was typed in this frame
InputOwner OwnerOfPress(Key key);  // of one that is down
