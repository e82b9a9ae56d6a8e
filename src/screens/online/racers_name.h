// Shows a name in capitals, within the text's MaxWidth. A long one gets smaller letters; what is still too long ends in
// dots.
#pragma once

#include <algorithm>

#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"

inline void ShowName(TextSprite& text, std::string_view name, float usualSize) {
  constexpr float kSmallest = 0.65f;
  text.Text = ToUpper(name);
  text.CharacterSize = usualSize;
  text.CharacterSize *=
      std::clamp(0.98f * text.MaxWidth / std::max(text.WidthOf(text.Text), 0.01f), kSmallest, 1.0f);
}
