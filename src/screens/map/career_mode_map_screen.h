// The map of the career, from which every race of it is started.
//
// STAND-IN: there is no map; it is never on its way into a race.
#pragma once

#include "ui/stack/vexa_screen.h"

class CareerModeMapScreen : public VexaScreen {
 public:
  bool GoToRaceAnimating() const { return false; }  // the way into a race has begun
};
