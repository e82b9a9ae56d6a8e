// The sticker of a special offer. It shows by turns what is offered, and for how long.
#pragma once

#include "engine/object/component.h"

class TextSprite;

class OfferSticker : public Component {
 public:
  void Show(Vector3 position, const std::string& text, float size);
  static std::string CountdownText(int seconds);

 private:
  void OnFrame() override;

  Ref<TextSprite> Title, EndsInTitle, EndsInTime;

  float mSize = 1, mBounce = 0, mTurn = 0;

  FIELDS(Component, Title, EndsInTitle, EndsInTime)
};
