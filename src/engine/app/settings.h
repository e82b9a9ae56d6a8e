// The player's settings: a few named values that outlive the run. They are written when Save is called.
#pragma once

#include <string>
#include <string_view>

class Settings {
 public:
  // The value under this name; `otherwise` when there is none, or one of another kind.
  static int GetInt(std::string_view name, int otherwise = 0);
  static float GetFloat(std::string_view name, float otherwise = 0);
  static std::string GetText(std::string_view name, const std::string& otherwise = {});

  static void Set(std::string_view name, int value);
  static void Set(std::string_view name, float value);
  static void Set(std::string_view name, std::string value);

  static bool Save();  // false, and a line in the log, when it could not be written
};
