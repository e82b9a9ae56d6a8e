// The player types a new number plate for his car. When he has finished the screen is left, and he is asked to
// pay for the change.
#pragma once

#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen.h"

class Sprite;
class TextSprite;
class TouchKeyboardHelper;

class NumberPlateScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::NumberPlate; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void OnAndroidBackButton() override;
  void LeaveScreen();

 private:
  void OnFrame() override;
  void ShowText();

  Ref<TouchKeyboardHelper> Keyboard;
  Ref<TextSprite> PlateText, Price;
  Ref<Sprite> Caret;

  int mPrice = 0, mDiscount = 0;  // gold; per cent
  float mCaretTime = 0;
  bool mPrevAutoCamSetting = false, mIsLeaving = false;

  FIELDS(VexaScreen, Keyboard, PlateText, Price, Caret)
  METHODS(VexaScreen, LeaveScreen)
};
