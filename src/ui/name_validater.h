// Which names can be shown.
#pragma once

#include <string>

class NameValidater {
 public:
  static std::string ReplaceUnsupportedCharacters(std::string name) { return name; }
};
