// More of what localised_text.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/object/component.h"
#include "texts/auto_translate_glint_sprite_text.h"
#include "texts/language.h"

// Another size, distance of lines or colour for the languages that need it.
class AutoModifyGlintSpriteText : public Component {
 private:
  void OnCreate() override;

  std::vector<ISO6391> Languages;
  bool OverrideCharacterSize = false;
  float CharacterSize = 0;
  bool OverrideLineSpacing = false;
  float LineSpacing = 0;
  bool OverrideColour = false;
  ::Colour Colour;

  FIELDS(Component, Languages, OverrideCharacterSize, CharacterSize, OverrideLineSpacing, LineSpacing,
         OverrideColour, Colour)
};
