/*
 * Reshapes texts for display and reads numbers and fields out of replies, with a fallback in place
 * of an error.
 */
#include "core/string_utils.h"

#include "engine/base/text.h"

std::string StringUtils::ToCamelCase(std::string_view text) {
  std::vector<std::string> words = Split(ToLower(text), " ", true);
  for (std::string& word : words) {
    // The replacement goes by the size of this text, as one character may take several bytes.
    const std::string first = FirstCharacters(word, 1);
    word.replace(0, first.size(), ToUpper(first));
  }
  return Join(words, " ");
}

std::string StringUtils::Pluralise(std::string_view words, int count) {
  return FormatValue(count).ToString(words);
}

int StringConvert::ToInt(std::string_view value, int bad) {
  // Turns away "-5" and " 5"; an empty text passes on to ParseInt.
  if (value.find_first_not_of("0123456789") != std::string_view::npos) return bad;
  return ParseInt(value).value_or(bad);
}

std::string StringDict::Get(const std::string& field) const {
  const auto found = find(field);
  return found == end() ? std::string() : found->second;
}
