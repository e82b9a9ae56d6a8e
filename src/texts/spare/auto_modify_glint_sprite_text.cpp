/*
 * Changes size, line spacing or colour of the neighbouring sprite when the device's language is
 * listed.
 */
#include "texts/spare/auto_modify_glint_sprite_text.h"

#include "engine/base/lists.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(AutoModifyGlintSpriteText)

void AutoModifyGlintSpriteText::OnCreate() {
  const Ref sprite = Get<TextSprite>();
  if (!sprite || !IsAmong(LocalisationManager::GetSystemLanguage(), Languages)) return;
  // Each value counts only with its own flag, so the others keep what the template set.
  if (OverrideCharacterSize) sprite->CharacterSize = CharacterSize;
  if (OverrideLineSpacing) sprite->LineSpacing = LineSpacing;
  if (OverrideColour) sprite->Tint = Colour;
}
