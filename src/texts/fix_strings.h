// Cleans the texts of a language table once, when it is loaded: stray spaces and line ends, typographic
// characters that the fonts do without, the nitrous formula, and no-break spaces before high punctuation
// marks.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

using TextTable = std::unordered_map<std::string, std::string>;  // text id to text

class FixStrings {
 public:
  static void Run(TextTable& strings);
  static std::string Fix(std::string text);
};
