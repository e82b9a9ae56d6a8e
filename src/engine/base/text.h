// Small helpers for texts, which are UTF-8 everywhere, and numbers written by a pattern.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// ---- Characters. Broken bytes read as U+FFFD.

char32_t NextCharacter(std::string_view text, size_t& position);  // moves position behind it
std::u32string ToCharacters(std::string_view text);
std::string FromCharacters(std::u32string_view characters);
void AppendCharacter(std::string& text, char32_t character);
size_t CountCharacters(std::string_view text);
std::string FirstCharacters(std::string_view text, size_t count);

std::string ToUpper(std::string_view text);  // letters of every script, without the rules of any one language
std::string ToLower(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// ---- Pieces

std::vector<std::string> Split(std::string_view text, std::string_view separator, bool dropEmpty = false);
std::string Join(std::span<const std::string> pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
std::string_view Trim(std::string_view text);  // without the white space at both ends

// ---- Numbers read from a whole text, with blanks around it and a sign allowed

std::optional<int> ParseInt(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// ---- Numbers and texts filled into a pattern

struct NumberStyle {
  std::string Thousands = ",", Decimal = ".";
};

class FormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// One value for a pattern. Texts are not copied: use it only within the call.
class FormatValue {
 public:
  FormatValue(bool value) : mValue(value) {}
  FormatValue(int value) : mValue(int64_t{value}) {}
  FormatValue(unsigned value) : mValue(int64_t{value}) {}
  FormatValue(long value) : mValue(int64_t{value}) {}
  FormatValue(long long value) : mValue(int64_t{value}) {}
  FormatValue(unsigned long value) : mValue(static_cast<int64_t>(value)) {}
  FormatValue(float value) : mValue(value) {}
  FormatValue(double value) : mValue(value) {}
  FormatValue(const char* value) : mValue(std::string_view(value ? value : "")) {}
  FormatValue(std::string_view value) : mValue(value) {}
  FormatValue(const std::string& value) : mValue(std::string_view(value)) {}

  // With nothing: as short as it reads back. D3 X8 N2 F1: digits, hexadecimal, grouped, plain decimals.
  // "car,cars": a count and its word. Otherwise a picture of digits: "0.00", "#,0", "00". Halves are rounded
  // away from zero, as people expect in print.
  std::string ToString(std::string_view pattern = {}, const NumberStyle& style = {}) const;

 private:
  std::variant<bool, int64_t, float, double, std::string_view> mValue;
};

// Fills {0}, {1:0.00}, {2,8}; {{ and }} are braces. Throws FormatError for a stray brace or a missing value.
std::string FormatWith(const NumberStyle& style, std::string_view pattern,
                       std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  const std::initializer_list<FormatValue> list{FormatValue(values)...};
  return FormatWith({}, pattern, {list.begin(), list.size()});
}
