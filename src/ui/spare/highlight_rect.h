// A rectangular outline, from its object's upper left corner on.
// Would be used by a lesson that frames what it speaks of.
#pragma once

#include "engine/object/component.h"

class Sprite;

class HighlightRect : public Component {
 public:
  virtual void UpdateSize();
  virtual void UpdateColor();

  Colour BorderColor = Colours::White;
  float BorderThickness = 0.02f, Width = 1, Height = 1;

 private:
  void OnStart() override;

  Ref<Sprite> TopSprite, LeftSprite, RightSprite, BottomSprite;  // any of them may be missing

  FIELDS(Component, BorderColor, BorderThickness, Width, Height, TopSprite, LeftSprite, RightSprite,
         BottomSprite)
};
