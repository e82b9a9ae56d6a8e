// Draws once, while the game boots and no logo moves, what the road will draw, so that the graphics driver has compiled
// it. The lists stand in content/settings/FirstDraws, one for each level of detail; the benchmark of the road makes them.
#pragma once

#include <string>

#include "engine/object/component.h"

class WarmUpShaders : public Component {
 public:
  static bool AreAllDone() { return sBusy == 0; }
  static bool IsWanted();
  static std::string ListFile();  // for the present level of detail

  // Headless runs have nobody who waits for a frame, and do without, unless they are there to be timed.
  static inline bool AlsoWhenHeadless = false;

 private:
  void OnCreate() override;
  Routine DrawAll();

  std::string List;  // "Frontend" or "Race"

  static inline int sBusy = 0;

  FIELDS(Component, List)
};
