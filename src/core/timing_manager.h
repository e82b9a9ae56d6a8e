// Stretches of the game, such as the way from the garage to a race and back. Nothing is timed in this edition.
#pragma once

#include <string_view>

class TimingManager {
 public:
  static bool IsRunning() { return false; }
  static void Start(std::string_view) {}
  static void Split(std::string_view) {}
  static void Stop() {}
  static void Output(std::string_view) {}
};
