#include "core/wait_clock.h"

#include "engine/base/clock.h"

namespace {

struct Beginning {
  DateTime Time;
  TimeSpan Uptime;
};
std::optional<Beginning> gBeginning;

// A computer that still runs knows how long the game was closed. After another start of it only its clock can
// tell, and one that was put back tells nothing.
TimeSpan TimeSince(const WaitClock::State& state) {
  const DeviceClock::Uptime uptime = DeviceClock::GetUptime();
  if (uptime.Start != 0 && uptime.Start == state.ComputersStart)
    return uptime.Time - TimeSpan::FromSeconds(state.SecondsRunning);
  return std::max(TimeSpan(), VexaDateTime::UtcNow() - state.ComputersTime);
}

}  // namespace

DateTime WaitClock::Now() {
  if (!gBeginning) return VexaDateTime::UtcNow();
  return gBeginning->Time + (DeviceClock::GetUptime().Time - gBeginning->Uptime);
}

WaitClock::State WaitClock::Read() {
  const DeviceClock::Uptime uptime = DeviceClock::GetUptime();
  return {Now(), VexaDateTime::UtcNow(), uptime.Start, static_cast<int>(uptime.Time.TotalSeconds())};
}

// While nobody has turned the computer's clock, both tell the same; what is rounded away mustn't add up.
void WaitClock::GoOnFrom(const State& state) {
  const TimeSpan rounding = TimeSpan::FromMinutes(1);
  const DateTime computers = VexaDateTime::UtcNow();
  DateTime time = state.Time.IsSet() ? state.Time + TimeSince(state) : computers;
  if (time - computers < rounding && computers - time < rounding) time = computers;
  gBeginning = {time, DeviceClock::GetUptime().Time};
}
