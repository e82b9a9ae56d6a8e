/*
 * Pairs two lists by index: the place of a Latin font in EFIGSFonts picks its Chinese counterpart,
 * if there is one.
 */
#include "texts/dynamic_font_manager.h"

#include <algorithm>

COMPONENT(DynamicFontManager)

std::string DynamicFontManager::GetFontForLanguage(std::string_view font, ISO6391 language) const {
  if (language != ISO6391::ZH) return {};
  const auto place = static_cast<size_t>(std::ranges::find(EFIGSFonts, font) - EFIGSFonts.begin());
  return place < ChineseFonts.size() ? ChineseFonts[place] : std::string();
}
