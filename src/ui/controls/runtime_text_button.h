// A runtime button with a label.
#pragma once

#include "ui/controls/runtime_button.h"

class TextSprite;

class RuntimeTextButton : public RuntimeButton {
 public:
  // A width of -1 takes the label's, and the button then ends where its placeholder stands.
  void Init(const std::string& text, float width, Component* target, const std::string& method,
            std::vector<Ref<SceneObject>> extras = {}, bool alreadyLocalised = false);
  void SetText(const std::string& text, bool alreadyLocalised, bool makeUpper);
  TextSprite* GetTextSprite() const { return spriteText; }

  void SetAlpha(float alpha) override;
  void OnActivate() override;
  void OnDeactivate() override;
  void AdjustToBe(State state) override;

 protected:
  Ref<TextSprite> spriteText;
  Colour NormalColour = Colours::White;
  Colour DisabledTextColour{0.4f, 0.4f, 0.4f, 1};
  bool UsePressedTextColour = false;
  Colour PressedTextColour = Colours::White;

 private:
  Vector3 mTextPosition{0, -0.02f, -0.01f};

  FIELDS(RuntimeButton, spriteText, DisabledTextColour, UsePressedTextColour, PressedTextColour)
};
