// The lessons of the first races.
//
// STAND-IN: the player is never in one.
#pragma once

class IngameTutorial {
 public:
  static bool IsInTutorial() { return false; }
  static bool IsIn2ndTutorialRace() { return false; }
};
