// One of a row of joined buttons. It is as wide as its text, and draws the join to its right neighbour.
// Would be used by SelectorButtonGenerator, from "Misc/SelectorButtonBit".
#pragma once

#include "engine/object/component.h"

class Button;
class Sprite;
class TextSprite;

class SelectorButtonBit : public Component {
 public:
  float Init(const std::string& text, bool isLeftEnd, bool isRightEnd);  // answers its width, with the join
  void UpdateGraphics(bool isPressed, bool isToRightPressed);
  void OnPress() { Pressed(); }

  Event<> Pressed;

 private:
  Ref<Sprite> LeftNormal, LeftPressed, RightNormal, RightPressed, MiddleNormal, MiddlePressed;
  Ref<Sprite> JoinNormalNormal, JoinPressedPressed, JoinPressedNormal;
  Ref<TextSprite> Text;
  Ref<::Button> Button;

  bool mIsLeftEnd = false, mIsRightEnd = false;

  FIELDS(Component, LeftNormal, LeftPressed, RightNormal, RightPressed, MiddleNormal, MiddlePressed,
         JoinNormalNormal, JoinPressedPressed, JoinPressedNormal, Text, Button)
  METHODS(Component, OnPress)
};
