// The small lamps beside the rev counter. Each shows frames of the sprite on its object.
#pragma once

#include "engine/object/component.h"
#include "race_scene/hud/gauges/blinker.h"

// A bottle that empties segment by segment.
class NitrousDisplay : public Component {
 public:
  void Reset();

  float currentNitrous = 0;  // from 0 to 1
  bool anyNitrousAvailable = false;

 private:
  void OnFrame() override;

  int nitrousSegments = 1;  // frames beside the empty one

  FIELDS(Component, nitrousSegments)
};

// Blinks while the wheels spin.
class WheelspinDisplay : public Component {
 public:
  void Reset();

  bool isWheelSpinning = false;

 private:
  void OnFrame() override;

  float flickerSpeed = 0.1f;  // seconds off, and seconds on

  Blinker mBlinker;

  FIELDS(Component, flickerSpeed)
};
