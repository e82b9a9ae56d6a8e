// Components beside a text sprite that fit it to the player's language.
#pragma once

#include "engine/object/component.h"

// Replaces the text id that a template gave the sprite by its translation, before the first frame.
class AutoTranslateGlintSpriteText : public Component {
 public:
  CLASS_ENUM(Adjustment, None, ToUpper, ToLower)

 private:
  void OnStart() override;

  Adjustment TextAdjustment = Adjustment::None;

  FIELDS(Component, TextAdjustment)
};
