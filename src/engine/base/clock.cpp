#include "engine/base/clock.h"

#include <chrono>
#include <ctime>
#include <mutex>
#include <optional>

namespace {

struct SetClock {
  DateTime Utc;
  TimeSpan LocalOffset;
};

std::mutex gLock;  // work in the background reads the clock, too
std::optional<SetClock> gSet;

std::optional<SetClock> GetSet() {
  const std::lock_guard lock(gLock);
  return gSet;
}

TimeSpan OffsetAt(DateTime utc) {
  if (const auto set = GetSet()) return set->LocalOffset;
  const std::time_t seconds = utc.UnixSeconds();
  std::tm local{};
  localtime_r(&seconds, &local);
  return TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff));
}

}  // namespace

DateTime DeviceClock::UtcNow() {
  if (const auto set = GetSet()) return set->Utc;
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::FromUnixSeconds(0) + TimeSpan(std::chrono::duration_cast<Ticks>(now).count());
}

DateTime DeviceClock::Now() {
  return ToLocal(UtcNow());
}
DateTime DeviceClock::ToLocal(DateTime utc) {
  return utc + OffsetAt(utc);
}

void DeviceClock::Set(DateTime utc, TimeSpan localOffset) {
  const std::lock_guard lock(gLock);
  gSet = {utc, localOffset};
}

void DeviceClock::Advance(TimeSpan time) {
  const std::lock_guard lock(gLock);
  if (gSet) gSet->Utc += time;
}

void DeviceClock::Release() {
  const std::lock_guard lock(gLock);
  gSet.reset();
}

double SecondsSinceStart() {
  static const auto start = std::chrono::steady_clock::now();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
