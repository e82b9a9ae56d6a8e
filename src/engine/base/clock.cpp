/*
 * Tells the time either from the system or from a time held in gSet, which stands still until
 * Advance moves it. UtcNow, OffsetAt and GetUptime ask GetSet first and turn to the system only
 * when it is empty. Set, Advance and Release change that state under gLock. The two functions at
 * the end measure with the system's clocks and pass gSet by.
 */
#include "engine/base/clock.h"

#include <unistd.h>

#include <chrono>
#include <ctime>
#include <mutex>
#include <optional>

#include "engine/base/file.h"

namespace {

struct SetClock {
  DateTime Utc;
  TimeSpan LocalOffset;
};

std::mutex gLock;  // work in the background reads the clock, too
std::optional<SetClock> gSet;
TimeSpan gAdvanced;  // by a clock that was set

// Hands out a copy, so that the caller goes on without the lock. The mutex isn't recursive: never
// call this while holding it.
std::optional<SetClock> GetSet() {
  const std::lock_guard lock(gLock);
  return gSet;
}

TimeSpan OffsetAt(DateTime utc) {
  if (const auto set = GetSet()) return set->LocalOffset;
  const std::time_t seconds = utc.UnixSeconds();
  std::tm local{};
  tzset();  // he may have travelled since
  localtime_r(&seconds, &local);
  return TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff));
}

}  // namespace

DateTime DeviceClock::UtcNow() {
  if (const auto set = GetSet()) return set->Utc;
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  // The system clock counts from 1970 and DateTime from year 1, so the start of 1970 is added.
  return DateTime::FromUnixSeconds(0) + TimeSpan(std::chrono::duration_cast<Ticks>(now).count());
}

DateTime DeviceClock::Now() {
  return ToLocal(UtcNow());
}
DateTime DeviceClock::ToLocal(DateTime utc) {
  return utc + OffsetAt(utc);
}

static int NameOfStart() {
  const std::string id = ReadFile("/proc/sys/kernel/random/boot_id").value_or("");
  // Of a 64-bit hash the shift leaves 30 bits, which fit an int; the 1 added keeps 0 for an id
  // that couldn't be read.
  return id.empty() ? 0 : static_cast<int>(std::hash<std::string>()(id) >> 34) + 1;
}

// With a clock that was set, each run of the game is a start of its own.
DeviceClock::Uptime DeviceClock::GetUptime() {
  if (GetSet()) {
    const std::lock_guard lock(gLock);
    return {getpid(), gAdvanced};
  }
  static const int start = NameOfStart();
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  // A tick is 100 nanoseconds: 1.5 seconds give 15,000,000.
  return {start, TimeSpan(time.tv_sec * TimeSpan::kTicksPerSecond + time.tv_nsec / 100)};
}

void DeviceClock::Set(DateTime utc, TimeSpan localOffset) {
  const std::lock_guard lock(gLock);
  // gAdvanced stays as it is, so setting the clock anew doesn't turn the uptime back.
  gSet = {utc, localOffset};
}

void DeviceClock::Advance(TimeSpan time) {
  const std::lock_guard lock(gLock);
  if (!gSet) return;
  gSet->Utc += time;
  // Two hours on and one back leave the date one hour later, but the uptime two.
  if (time > TimeSpan()) gAdvanced += time;
}

void DeviceClock::Release() {
  const std::lock_guard lock(gLock);
  gSet.reset();
}

double SecondsSinceStart() {
  static const auto start = std::chrono::steady_clock::now();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double SecondsSlept() {
  timespec awake{}, all{};
  clock_gettime(CLOCK_MONOTONIC, &awake);
  clock_gettime(CLOCK_BOOTTIME, &all);
  // Only the second clock counts sleep. The nanoseconds may differ below zero, which the seconds
  // make up for: 15.1 less 10.9 is 5 - 0.8 = 4.2.
  return static_cast<double>(all.tv_sec - awake.tv_sec) +
         static_cast<double>(all.tv_nsec - awake.tv_nsec) / 1e9;
}
