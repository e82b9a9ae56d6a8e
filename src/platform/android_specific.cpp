/*
 * Asks SDL and the Linux kernel about battery and memory, and opens addresses through SDL. All
 * three answer false in a headless run, before touching the system.
 */
#include "platform/android_specific.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/app/app.h"
#include "engine/base/file.h"
#include "engine/base/log.h"

std::function<bool()> AndroidSpecific::IsBatteryLow = [] {
  constexpr int kLow = 10;  // percent
  // Stays below 0 when SDL can't tell the charge, which then doesn't count as low.
  int charge = -1;
  return !App::IsHeadless() && SDL_GetPowerInfo(nullptr, &charge) == SDL_POWERSTATE_ON_BATTERY &&
         charge >= 0 && charge <= kLow;
};

// From the line "MemAvailable:     210044 kB".
std::function<bool()> AndroidSpecific::IsMemoryLow = [] {
  constexpr std::string_view kLine = "MemAvailable:";
  constexpr int kLow = 200'000;  // kB
  if (App::IsHeadless()) return false;
  const std::string memory = ReadFile("/proc/meminfo").value_or("");
  const size_t line = memory.find(kLine);
  // atoi skips the spaces and stops at " kB": 210044 is not below 200000, so memory isn't low.
  // Without the line the answer is false.
  return line != std::string::npos && std::atoi(memory.c_str() + line + kLine.size()) < kLow;
};

std::function<bool(const std::string&)> AndroidSpecific::Open = [](const std::string& address) {
  if (address.empty() || App::IsHeadless()) return false;
  const bool opened = SDL_OpenURL(address.c_str()) == 0;
  if (!opened) LogWarning("Can't open {0}: {1}", address, SDL_GetError());
  return opened;
};
