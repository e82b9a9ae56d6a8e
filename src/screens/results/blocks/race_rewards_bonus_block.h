// The part of the reward screen that shows what a race has paid. The screen's clips say when each step comes.
#pragma once

#include "engine/object/component.h"

struct RaceSummary;

class RaceRewards_BonusBlock : public Component {
 public:
  virtual void Setup(const RaceSummary& race) = 0;  // once, when it is paid
  virtual void Finish() = 0;                        // shows the totals
  virtual void WarmupAnimatedItems() = 0;           // everything out of sight
  virtual void CooldownAnimatedItems() = 0;         // everything in its place

  // Lines count from 1.
  virtual void Anim_Bonus_Container() = 0;
  virtual void Anim_Bonus(int line) = 0;
  virtual void Anim_Totals_AddBonus(int line) = 0;
  virtual void Anim_Totals_Final() = 0;
};
