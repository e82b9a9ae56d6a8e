// Somebody's question as a screen of its own, for those who want it on the stack: fill it, then push it or swap
// to it. Its buttons do nothing but their actions, which lead on; the back key runs neither.
#pragma once

#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"

class ButtonChooser;
class DummyTextButton;
class Sprite;
class TextSprite;

class PopUpScreen : public VexaScreen {
 public:
  struct Content {
    std::string Title, Body;
    std::string Graphic;  // as PopUpManager::GetAdvisorTexture takes it; empty for none
    std::string Caption;
    Callback<> BlueButtonAction;  // without an action there is no button
    std::string BlueButtonText;
    Callback<> BlackButtonAction;
    std::string BlackButtonText;
    bool TitleTranslated = false, BodyTranslated = false;  // the other texts are always ids
    bool IsBlueHarmless = false;  // Enter then presses it; else the black one. The first only shows which.
  };
  static void InitScreen(Content content) { sContent = std::move(content); }

  ScreenKey ID() const override { return ScreenID::PopUp; }
  bool IsShow() const override { return true; }
  void OnActivate(bool alreadyOnStack) override;
  void OnBlueButton() { sContent.BlueButtonAction(); }
  void OnBlackButton() { sContent.BlackButtonAction(); }

 private:
  static Content sContent;  // until the next InitScreen, so that the screen can be returned to

  Ref<TextSprite> Title, Body, Caption;
  Ref<Sprite> Character;
  Ref<DummyTextButton> BlackButton, BlueButton;
  Ref<ButtonChooser> Chooser;

  FIELDS(VexaScreen, Title, Body, Caption, Character, BlackButton, BlueButton, Chooser)
  METHODS(VexaScreen, OnBlueButton, OnBlackButton)
};
