// One figure of a car as a bar, with the change that an upgrade would make. The bar grows to its new length.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;
class TextSprite;

class StatBar : public Component {
 public:
  // Nothing happens while it is hidden.
  void Calibrate(float width, float currentValue, float maxValue, float upgradeValue = 0,
                 bool upIsGood = true);
  void SetTitle(const std::string& text);
  void Show(bool show);

  bool showArrows = true;

 private:
  struct Calibration {
    float Width = 0, Current = 0, Max = 0, Upgrade = 0;
    bool UpIsGood = true;
  };

  void OnFrame() override;
  void Apply();
  void LayOutFill();
  void ShowTexts(Colour change);

  Ref<Sprite> background, backgroundRight, mainLeft, mainCenter, mainDelta, mainRight;
  Ref<Sprite> arrowUp, arrowDown;
  Ref<TextSprite> title, currentText, upgradeText;
  Colour barColour = Colours::Blue, badColour = Colours::Red, goodColour = Colours::Green;

  Calibration mCalibration;
  Vector2 mLengths{0}, mShownLengths{0};  // of the part that stays, and of the change behind it

  FIELDS(Component, background, backgroundRight, mainLeft, mainCenter, mainDelta, mainRight, arrowUp,
         arrowDown, title, currentText, upgradeText, barColour, badColour, goodColour)
};
