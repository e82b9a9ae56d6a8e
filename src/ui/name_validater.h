// Which names can be shown.
//
// STAND-IN: every name stays as it is.
#pragma once

#include <string>

class NameValidater {
 public:
  static std::string ReplaceUnsupportedCharacters(std::string name) { return name; }
};
