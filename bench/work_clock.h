// Clocks in milliseconds, among them one that says what something would take if the machine did nothing else.
#pragma once

#include <ctime>
#include <thread>

inline double Milliseconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The processor time of this thread, and a core's share of that of all others.
inline double Worked() {
  static const unsigned kCores = std::thread::hardware_concurrency();
  const double own = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
  return own + (Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - own) / kCores;
}
