/*
 * Two components that adjust the text sprite on their own object. One translates its id at the
 * start; the other changes its look at creation, for chosen languages only.
 */
#include "texts/localised_text.h"

#include "engine/base/lists.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(AutoTranslateGlintSpriteText)
COMPONENT(AutoModifyGlintSpriteText)

void AutoTranslateGlintSpriteText::OnStart() {
  const Ref sprite = Get<TextSprite>();
  // A screen may have put its own words there already.
  if (!sprite || !sprite->Text.starts_with("TEXT_")) return;
  sprite->Text = LocalisationManager::Translate(sprite->Text);
  if (TextAdjustment == Adjustment::ToUpper) sprite->Text = ToUpper(sprite->Text);
  if (TextAdjustment == Adjustment::ToLower) sprite->Text = ToLower(sprite->Text);
}

void AutoModifyGlintSpriteText::OnCreate() {
  const Ref sprite = Get<TextSprite>();
  // This asks for the device's language, not for the loaded table, so it works before any texts
  // are there.
  if (!sprite || !IsAmong(LocalisationManager::GetSystemLanguage(), Languages)) return;
  if (OverrideCharacterSize) sprite->CharacterSize = CharacterSize;
  if (OverrideLineSpacing) sprite->LineSpacing = LineSpacing;
  if (OverrideColour) sprite->Tint = Colour;
}
