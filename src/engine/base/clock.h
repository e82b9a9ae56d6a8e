// The device's clock. Tests and headless runs set it; then it moves only when it is told to.
#pragma once

#include "engine/base/date_time.h"

namespace DeviceClock {

DateTime UtcNow();
DateTime Now();  // local time

DateTime ToLocal(DateTime utc);

void Set(DateTime utc, TimeSpan localOffset = TimeSpan());  // stops the clock at this time
void Advance(TimeSpan time);                                // of a clock that was set; a running one runs on
void Release();                                             // back to the device's own time

}  // namespace DeviceClock

// Seconds since the program started, for measuring; nothing sets it.
double SecondsSinceStart();
