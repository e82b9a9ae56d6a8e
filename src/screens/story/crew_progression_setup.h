// Prepares the story that a crew tells between races.
//
// STAND-IN: there is never a story to tell.
#pragma once

#include "ui/stack/screen_id.h"

class CrewProgressionSetup {
 public:
  // Before a crew's battle: shows who waits there, and leads on to the race. False for other events.
  static bool PreRaceSetupCrewProgressionScreen() { return false; }
  // After a battle that was won: shows it, above this screen. False when there is nothing to tell.
  static bool PostRaceSetupCrewProgressionScreen(ScreenID /*screenBelow*/) { return false; }
};
