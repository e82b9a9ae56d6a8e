// For a text that changes: a long one gets smaller letters, and the next begins with the usual ones again.
#pragma once

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

inline void FitText(TextSprite& sprite, std::string text, float usualSize, float room) {
  sprite.Text = std::move(text);
  sprite.CharacterSize = usualSize;
  LocalisationManager::AdjustText(sprite, room);
}
