// The map of the career, from which every race of it is started.
#pragma once

#include "ui/vexa_screen.h"

class CareerModeMapScreen : public VexaScreen {
 public:
  bool GoToRaceAnimating() const { return false; }  // the way into a race has begun
};
