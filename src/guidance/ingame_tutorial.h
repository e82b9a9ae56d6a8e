// The lessons of the first races.
#pragma once

class IngameTutorial {
 public:
  static bool IsInTutorial() { return false; }
};
