// The game's clock, which everything that takes time reads: the device's clock, shifted by a set span.
#pragma once

#include "engine/base/clock.h"

class VexaDateTime {
 public:
  static DateTime Now() { return DeviceClock::Now() + LocalTimeDelta; }  // local time
  static DateTime UtcNow() { return DeviceClock::UtcNow() + LocalTimeDelta; }
  static DateTime Today() { return Now().Date(); }

  static inline TimeSpan LocalTimeDelta;
  static inline bool AdjustServerTime = false;  // whether the server's clock is shifted, too
};
