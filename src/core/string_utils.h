// Texts as replies and records hold them.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

class StringUtils {
 public:
  static std::string ToCamelCase(std::string_view text);  // "aCE  of spades" is "Ace Of Spades"
  // "1 car", "3 cars": the words are given as "car,cars". Within a text it is Format("{0:car,cars} left", 3).
  static std::string Pluralise(std::string_view words, int count);
};

class StringConvert {
 public:
  // Only digits count: no sign, no blanks. "bad" for anything else, and for more than an int holds.
  static int ToInt(std::string_view value, int bad = 0);
};

// The fields of a server's reply.
class StringDict : public std::unordered_map<std::string, std::string> {
 public:
  using unordered_map::unordered_map;

  std::string Get(const std::string& field) const;  // empty when there is none
  int GetInt(const std::string& field, int bad = 0) const { return StringConvert::ToInt(Get(field), bad); }
};
