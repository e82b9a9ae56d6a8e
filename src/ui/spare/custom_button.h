// A button of two looks with a text, which can be faded.
#pragma once

#include "ui/controls/template_button.h"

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
