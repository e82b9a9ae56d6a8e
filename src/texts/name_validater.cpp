#include "texts/name_validater.h"

#include "engine/base/text.h"
#include "engine/kit/font.h"

bool NameValidater::GetIsNameValid(std::string_view name) {
  return ReplaceUnsupportedCharacters(name).find('?') == std::string::npos;
}

std::string NameValidater::ReplaceUnsupportedCharacters(std::string_view name) {
  std::string shown;
  for (size_t position = 0; position < name.size();) {
    const char32_t character = NextCharacter(name, position);
    const bool isPlain = character >= ' ' && character <= '~';  // every font has these
    AppendCharacter(shown, isPlain || Font::Default()->CanDraw(character) ? character : '?');
  }
  return shown;
}
