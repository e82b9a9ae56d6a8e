// Holds the race clock that a display would show, and whether it does. Nothing gives it one yet.
// Would be used by a HUD that shows the times on the way.
#pragma once

#include "engine/object/component.h"

class SpeedMileStoneTimer;

class SpeedMileStoneTimerDisplay : public Component {
 public:
  const SpeedMileStoneTimer* timer = nullptr;
  bool speedMileStoneTimerDisplay = true;
};
