// What the driver does in one step: set before each step, and recorded for replays.
#pragma once

struct DriverInputs {
  float Throttle = 0;  // 0 to 1
  bool GearChangeUp = false;
  bool GearChangeDown = false;
  bool Nitrous = false;

  bool operator==(const DriverInputs&) const = default;
};
