// A runtime button with two lines of text.
// Would be used by a template of "RuntimeButtons/".
#pragma once

#include "ui/controls/runtime_button.h"

class TextSprite;

class DualTextButton : public RuntimeButton {
 public:
  void Init(const std::string& top, const std::string& bottom, float width, Component* target,
            const std::string& method, std::vector<Ref<SceneObject>> extras = {});
  void SetText(const std::string& top, const std::string& bottom, bool alreadyTranslated);
  void AdjustToBe(State state) override;

 private:
  Ref<TextSprite> Text1, Text2;

  Colour mColour1 = Colours::White, mColour2 = Colours::White;

  FIELDS(RuntimeButton, Text1, Text2)
};
