// Takes a store's price text apart and writes other amounts in the same style.
#pragma once

#include <string>
#include <string_view>

// "$1,234.56" is 1234.56 with the prefix "$", thousands after "," and decimals after ".".
struct CurrencyStringInfo {
  std::string originalString;
  double currencyValue = 0;  // also when there is no digit in the text
  std::string thousandsSeperator, decimalSeperator, prefix, suffix;
};

class CurrencyConversion {
 public:
  static CurrencyStringInfo ParseCurrencyString(std::string_view value);
  static std::string FormatCurrencyValue(double value, const CurrencyStringInfo& info);
};
