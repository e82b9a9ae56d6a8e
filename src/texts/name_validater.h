// Which names from outside can be shown in the game's font.
#pragma once

#include <string>
#include <string_view>

class NameValidater {
 public:
  static bool GetIsNameValid(std::string_view name);  // never with a "?", which stands for what was replaced
  static std::string ReplaceUnsupportedCharacters(std::string_view name);
  static std::string ShortenUnsupportedFolders(std::string_view path);  // "~/…/Vexa"
};
