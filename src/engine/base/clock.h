// The device's clock. Tests and headless runs set it; then it moves only when it is told to.
#pragma once

#include "engine/base/date_time.h"

namespace DeviceClock {

DateTime UtcNow();
DateTime Now();  // local time

DateTime ToLocal(DateTime utc);

// How long the device has been running, with the hours that it has slept. Nobody can set this one.
struct Uptime {
  int Start = 0;  // names the start from which it counts; 0 when that isn't known
  TimeSpan Time;
};
Uptime GetUptime();

void Set(DateTime utc, TimeSpan localOffset = TimeSpan());  // stops the clock at this time
void Advance(TimeSpan time);  // of a clock that was set; a running one runs on. Back: it is only turned.
void Release();               // back to the device's own time

}  // namespace DeviceClock

// Seconds since the program started, for measuring; nothing sets it.
double SecondsSinceStart();
// That the device has slept since it was started. Nothing sets it, either.
double SecondsSlept();
