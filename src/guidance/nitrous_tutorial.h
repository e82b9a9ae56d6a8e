// Shows the nitrous button to a player in his first race with nitrous.
//
// STAND-IN: it never runs.
#pragma once

class NitrousTutorial {
 public:
  static void ShouldActivate() {}  // decides whether it runs in the race that is being set up
  static bool IsActive() { return false; }
  static void EndOfRace() {}
};
