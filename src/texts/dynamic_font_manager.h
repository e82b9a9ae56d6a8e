// Knows the fonts that take the place of the Latin ones where a language needs other characters. A font is
// named by its path, as in "Heading".
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"
#include "texts/language.h"

class DynamicFontManager : public FirstMade<DynamicFontManager> {
 public:
  // Empty when the font stays as it is, which it does for all languages but Chinese.
  std::string GetFontForLanguage(std::string_view font, ISO6391 language) const;

 private:
  std::vector<std::string> EFIGSFonts, ChineseFonts;  // each stands at the place of its counterpart

  FIELDS(Component, EFIGSFonts, ChineseFonts)
};
