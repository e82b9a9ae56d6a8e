// For a text that changes: a long one gets smaller letters, and the next begins with the usual ones again.
#pragma once

#include "core/text/localisation_manager.h"
#include "engine/kit/text_sprite.h"

inline void FitText(TextSprite& sprite, std::string text, float usualSize, float room) {
  sprite.Text = std::move(text);
  sprite.CharacterSize = usualSize;
  LocalisationManager::AdjustText(sprite, room);
}
