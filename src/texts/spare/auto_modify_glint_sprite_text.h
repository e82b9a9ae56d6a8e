// Fits a text sprite to the player's language.
// Would be used by a template whose text is too long in some languages.
#pragma once

#include "engine/object/component.h"
#include "texts/auto_translate_glint_sprite_text.h"
#include "texts/language.h"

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
