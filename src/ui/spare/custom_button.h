// A button of two looks with a text, which can be faded.
// Would be used by a template with a button that is drawn by hand.
#pragma once

#include "ui/spare/template_button.h"

class TextSprite;

class CustomButton : public TemplateButton {
 public:
  void ChangeAllAlphas(float alpha);  // of the text and the look that is shown

 private:
  void OnStart() override;

  Ref<TextSprite> RaceText;
  TextId ButtonText;
  bool ToCapital = false;

  FIELDS(TemplateButton, RaceText, ButtonText, ToCapital)
};
