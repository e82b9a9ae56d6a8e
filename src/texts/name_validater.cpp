/*
 * Tests names character by character against the default font, and replaces what it can't draw.
 */
#include "texts/name_validater.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/kit/font.h"

static bool IsSupported(char32_t character) {
  const bool isPlain = character >= ' ' && character <= '~';  // every font has these
  return isPlain || Font::Default()->CanDraw(character);
}

bool NameValidater::GetIsNameValid(std::string_view name) {
  return ReplaceUnsupportedCharacters(name).find('?') == std::string::npos;
}

std::string NameValidater::ReplaceUnsupportedCharacters(std::string_view name) {
  std::string shown;
  for (size_t position = 0; position < name.size();) {
    // NextCharacter also moves position on, past all the bytes of the character, which is what
    // ends the loop.
    const char32_t character = NextCharacter(name, position);
    AppendCharacter(shown, IsSupported(character) ? character : '?');
  }
  return shown;
}

std::string NameValidater::ShortenUnsupportedFolders(std::string_view path) {
  std::vector<std::string> parts = Split(path, "/");
  for (std::string& part : parts)
    if (!std::ranges::all_of(ToCharacters(part), IsSupported)) part = "…";
  return Join(parts, "/");
}
