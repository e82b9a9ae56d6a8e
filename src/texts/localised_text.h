// Components beside a text sprite that fit it to the player's language.
#pragma once

#include "engine/object/component.h"
#include "texts/language.h"

// Replaces the text id that a template gave the sprite by its translation, before the first frame.
class AutoTranslateGlintSpriteText : public Component {
 public:
  CLASS_ENUM(Adjustment, None, ToUpper, ToLower)

 private:
  void OnStart() override;

  Adjustment TextAdjustment = Adjustment::None;

  FIELDS(Component, TextAdjustment)
};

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
