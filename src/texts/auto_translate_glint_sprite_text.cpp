/*
 * Swaps a text id in the neighbouring sprite for the player's words once, when the component
 * starts.
 */
#include "texts/auto_translate_glint_sprite_text.h"

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(AutoTranslateGlintSpriteText)

void AutoTranslateGlintSpriteText::OnStart() {
  const Ref sprite = Get<TextSprite>();
  // A screen may have put its own words there already.
  if (!sprite || !sprite->Text.starts_with("TEXT_")) return;
  sprite->Text = LocalisationManager::Translate(sprite->Text);
  // The case changes after the lookup, which needs the id as written.
  if (TextAdjustment == Adjustment::ToUpper) sprite->Text = ToUpper(sprite->Text);
  if (TextAdjustment == Adjustment::ToLower) sprite->Text = ToLower(sprite->Text);
}
