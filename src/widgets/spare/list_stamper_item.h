// Lines of a list of figures: a label with its value, and one that is ticked or crossed as it is revealed.
// Would be used by a screen of statistics.
#pragma once

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

class StatsElement : public Component {
 public:
  Ref<TextSprite> Label, Value;

  FIELDS(Component, Label, Value)
};

class RewardElement : public StatsElement {};

class ListStamperItem : public Component {
 public:
  void SetData(const std::string& title, bool tick, const std::string& value, int cash, int gold, int xp);
  void Hide(bool hide);
  void SetAnimState(int stage);  // 0: only the title; 2: nothing; otherwise both

  int cashValue = 0, goldValue = 0, xpValue = 0;
  bool isTick = false;

 private:
  Ref<Sprite> tickCross;
  Ref<TextSprite> Title, Value;

  FIELDS(Component, tickCross, Title, Value)
};
