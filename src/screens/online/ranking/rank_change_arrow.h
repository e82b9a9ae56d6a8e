// Beside the player's row: which way his rank has gone, and how far.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

ENUM(RankChangeType, NO_CHANGE, UP, DOWN)

class RankChangeArrow : public Component {
 public:
  void SetRankChangeArrow(RankChangeType type, const std::string& text);
  void ShowRankChangeArrow(bool show);  // with its text
  float TextLeftEdgeXPos() const;       // in the world, of the widest text

 private:
  Ref<Sprite> Arrow;  // drawn pointing up
  Ref<TextSprite> Text;

  FIELDS(Component, Arrow, Text)
};
