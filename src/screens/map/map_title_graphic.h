// The map's banner: the tier on a tab, and below it the objective on a strip that grows with its text.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

class MapTitleGraphic : public Component {
 public:
  void Initialise(const std::string& tier, const std::string& objective, float maxWidth);

 private:
  Ref<Sprite> Left, LeftExtender, CenterLeft, Center, CenterRight, RightExtender, Right;
  Ref<TextSprite> TierString, ObjectiveString;
  float ObjectiveSize = 0.15f;  // of its letters, while they fit

  FIELDS(Component, Left, LeftExtender, CenterLeft, Center, CenterRight, RightExtender, Right, TierString,
         ObjectiveString, ObjectiveSize)
};
