// Cleans the texts of a language table once, when it is loaded: stray spaces and line ends, typographic
// characters that the fonts do without, the nitrous formula, and no-break spaces before high punctuation
// marks.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

using TextTable = std::unordered_map<std::string, std::string>;  // text id to text

class FixStrings {
 public:
  static void Run(TextTable& strings);
  static std::string Fix(std::string text);

  // What a font lacks to show these texts, as "U+00A9 (©), ..."; empty when it has everything. Placeholders
  // such as {0} are not shown, so their braces don't count.
  static std::string MissingCharacters(const TextTable& strings,
                                       const std::function<bool(char32_t)>& canDraw);
};
