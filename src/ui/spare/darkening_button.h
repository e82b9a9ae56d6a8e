// An intermediary button whose picture darkens for a moment.
// Would be used by a template with a button that is a picture.
#pragma once

#include "ui/spare/intermediary_button.h"

class Sprite;

class DarkeningButton : public IntermediaryButton {
 public:
  void OnTap();

 private:
  Routine Darken();

  Ref<Sprite> image;
  Colour OnTapColor{0.6f, 0.6f, 0.6f}, OnResetColor = Colours::White;

  FIELDS(IntermediaryButton, image, OnTapColor, OnResetColor)
  METHODS(IntermediaryButton, OnTap)
};
