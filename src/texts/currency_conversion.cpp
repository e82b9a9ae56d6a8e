#include "texts/currency_conversion.h"

#include "engine/base/maths.h"
#include "engine/base/text.h"

// Walks the text in runs: digits are collected one by one, and what stands between them is judged
// by its place. In "$1,234.56" the "$" comes first and is the prefix, "," has five digits after it
// and parts thousands, "." has exactly two and marks the decimals.
CurrencyStringInfo CurrencyConversion::ParseCurrencyString(std::string_view value) {
  constexpr std::string_view kDigits = "0123456789";
  CurrencyStringInfo info;
  info.originalString = value;
  std::string digits;
  for (size_t position = 0; position < value.size();) {
    const size_t next = std::min(value.find_first_of(kDigits, position), value.size());
    if (next == position) {
      digits += value[position++];
      continue;
    }
    const std::string symbol(value.substr(position, next - position));
    size_t digitsAfter = 0;
    for (const char c : value.substr(next)) digitsAfter += c >= '0' && c <= '9' ? 1 : 0;
    if (position == 0) {
      info.prefix = symbol;
    } else if (next == value.size()) {
      info.suffix = symbol;
    } else if (digitsAfter == 2) {
      info.decimalSeperator = symbol;
    } else {
      info.thousandsSeperator = symbol;
    }
    position = next;
  }
  // A decimal separator is only noted with two digits after it, so there is room: "123456" becomes
  // "1234.56".
  if (!info.decimalSeperator.empty()) digits.insert(digits.size() - 2, ".");
  info.currencyValue = ParseDouble(digits).value_or(0);
  return info;
}

std::string CurrencyConversion::FormatCurrencyValue(double value, const CurrencyStringInfo& info) {
  const char* pattern = info.decimalSeperator.empty() ? "#,0" : "#,0.00";
  // Without decimals in the style, what follows the point is dropped, not rounded up.
  const double cents = RoundTo(value, 2);
  // Rounding to cents first keeps a 3 that is stored as 2.9999999 from being cut to 2.
  const double shown = info.decimalSeperator.empty() ? std::trunc(cents) : cents;
  return info.prefix +
         FormatValue(shown).ToString(pattern, {info.thousandsSeperator, info.decimalSeperator}) + info.suffix;
}
