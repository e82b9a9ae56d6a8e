// The player's settings: a few named numbers that outlive the run. They are written when Save is called.
#pragma once

#include <string_view>

class Settings {
 public:
  // The value under this name; `otherwise` when there is none, or something else.
  static int GetInt(std::string_view name, int otherwise = 0);
  static void Set(std::string_view name, int value);

  static bool Save();  // false, and a line in the log, when it could not be written
};
