// Who speaks to the player without having been asked asks here whether now is the time. So one thing comes at a time,
// and none at a bad moment.
//
//   if (Attention::IsFree()) Celebrate();      // who can ask again in the next frame does
//   Attention::Await({.Says = popUp});         // who can't leaves his words here: they come in their turn
#pragma once

#include <functional>

#include "ui/popups/pop_up.h"
#include "ui/stack/screen_key.h"
#include "ui/stack/screens/system_screens.h"

namespace Attention {

// What has it: the way from one screen to another, a race or the way into it, a film or a celebration...
enum class Holder { Nobody, ChangeOfScreen, Race, Show, Advert, PopUp, Typing };
Holder Now();

bool IsFree();         // nobody has it, and nobody else is next
bool IsFreeForNews();  // of what has nothing to do with where he is: he is in the frontend, and not in online play

struct Interruption {
  PopUp Says;
  ScreenKey At = ScreenID::Invalid;  // where it makes sense; anywhere without one
  std::function<bool()> Holds;       // asked when its turn has come: it lapses when this is false
};
// It comes at the end of a frame in which nobody has his attention. One that says the same takes its place. What
// something urgent pushes aside comes back.
void Await(Interruption interruption);

}  // namespace Attention
