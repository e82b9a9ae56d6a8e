// A plate of three pieces behind a number of respect points. It grows to the left with the number.
// Would be used by a template that shows respect points.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

class RPStretchBack : public Component {
 public:
  void SetValue(int value);
  void SetValue(const std::string& text);

 private:
  Ref<TextSprite> TextValue;
  Ref<Sprite> LeftElem, CenterElem, RightElem, GlowSprite;
  float LeftDrawOver = 0;  // how far the text may run over the left piece

  FIELDS(Component, TextValue, LeftElem, CenterElem, RightElem, GlowSprite, LeftDrawOver)
};
