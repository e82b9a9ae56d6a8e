/*
 * Keeps one number style for the whole program, which SetLanguage picks from a table and the
 * formatting methods read. Thousands(1234) gives "1.234" in German and "1,234" in English.
 */
#include "texts/number_format.h"

namespace {

// Keeps a number from being torn apart at the end of a line.
constexpr const char* kNoBreakSpace = "\u00A0";

struct LanguageStyle {
  ISO6391 Language;
  const char* Thousands;
  const char* Decimal;
};
constexpr LanguageStyle kStyles[] = {
    {ISO6391::EN, ",", "."},           {ISO6391::DE, ".", ","}, {ISO6391::ES, ".", ","},
    {ISO6391::FR, kNoBreakSpace, ","}, {ISO6391::IT, ".", ","}, {ISO6391::PT_BR, ".", ","},
    {ISO6391::JA, ",", "."},           {ISO6391::KO, ",", "."}, {ISO6391::RU, kNoBreakSpace, ","},
    {ISO6391::ZH, ",", "."},
};

// Holds its default until SetLanguage has found a language in the table.
NumberStyle gCurrent;

}  // namespace

void NumberFormat::SetLanguage(ISO6391 language) {
  for (const LanguageStyle& style : kStyles)
    if (style.Language == language) gCurrent = {style.Thousands, style.Decimal};
}

const NumberStyle& NumberFormat::Current() {
  return gCurrent;
}

std::string NumberFormat::Float(std::string_view pattern, float number) {
  return FormatValue(number).ToString(pattern, gCurrent);
}
std::string NumberFormat::Int(std::string_view pattern, int number) {
  return FormatValue(number).ToString(pattern, gCurrent);
}
