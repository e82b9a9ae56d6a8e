// The bonus block of a race off-line: the prize and four bonuses slide in one by one, and each is added to the
// total beside them.
#pragma once

#include "screens/results/blocks/race_rewards_bonus_block.h"

class Animation;
class ParticleSystem;
class Sprite;
class TextSprite;

// What it is paid for, and how much. One that pays nothing is dim.
class RaceRewards_BonusLine : public Component {
 public:
  void Set(const std::string& label, int amount);
  void SetThing(const std::string& label, const std::string& thing);  // worth more than cash
  int Amount() const { return mAmount; }

  void Warmup();
  void SlideIn();
  void CashIn();
  void Cooldown();

 private:
  Ref<Animation> Slide, PrizeHolder;
  Ref<TextSprite> Name, Prize;
  Ref<Sprite> Icon;
  Ref<ParticleSystem> Sparks;
  float NameWidth = 1;
  Colour Dim = Colours::Grey;

  int mAmount = 0;

  FIELDS(Component, Slide, PrizeHolder, Name, Prize, Icon, Sparks, NameWidth, Dim)
};

class RaceRewards_BonusBlockDefault : public RaceRewards_BonusBlock {
 public:
  void Setup(const RaceSummary& race) override;
  void Finish() override;
  void WarmupAnimatedItems() override;
  void CooldownAnimatedItems() override;

  void Anim_Bonus_Container() override;
  void Anim_Bonus(int line) override;
  void Anim_Totals_AddBonus(int line) override;
  void Anim_Totals_Final() override;

 private:
  RaceRewards_BonusLine* Line(int number) const;  // null when fewer are shown
  void ShowLines(const RaceSummary& race);
  void SetTotalCash(int total);
  void SetBonusGold(int total);
  void PlayTotalsEnd();

  Ref<Animation> Bonus_Container;
  std::vector<Ref<RaceRewards_BonusLine>> Lines;
  Ref<TextSprite> TotalAddedText, TotalBonusText,
      TotalXPText;  // cash, gold and experience, each with its clips
  Ref<SceneObject> TotalAddedGlowPos;
  Ref<ParticleSystem> TotalAddedParticles, TotalBonusParticles;
  float TotalWidth = 1.08f;
  bool SkipAllZeroBonuses = true;

  std::string mCarWon;  // its name stands where the cash would; empty without one
  int mTotalCash = 0, mTotalGold = 0;
  int mCurrentTotalValue = 0;  // as far as the lines have been added

  FIELDS(Component, Bonus_Container, Lines, TotalAddedText, TotalBonusText, TotalXPText, TotalAddedGlowPos,
         TotalAddedParticles, TotalBonusParticles, TotalWidth, SkipAllZeroBonuses)
};
