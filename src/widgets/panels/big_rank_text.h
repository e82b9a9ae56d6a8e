// A large figure of respect points, with their sign.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

class BigRankText : public Component {
 public:
  void SetPoints(int points);
  Vector3 GetPointsTextCentre() const;  // in the world

 private:
  Ref<TextSprite> PointsText;
  Ref<Sprite> Glow;
  float Room = 0;  // a figure that is wider is made smaller; 0 for any width

  FIELDS(Component, PointsText, Glow, Room)
};
