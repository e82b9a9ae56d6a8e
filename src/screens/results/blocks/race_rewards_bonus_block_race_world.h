// After an online race there is no prize to add up. In its place: the league, the number of the race, and whether
// it was won, one after the other.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "screens/results/blocks/race_rewards_bonus_block.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/timelines/tween.h"

class Animation;
class ParticleSystem;
class Sprite;
class StreakBarElement;
class TextSprite;

// What only a win shows, or only a loss.
class RaceRewards_ResultSide : public Component {
 public:
  Ref<Sprite> Logos, Background;
  Ref<ParticleSystem> TextParticles, IconParticles;
  Colour TextColour;

  FIELDS(Component, Logos, Background, TextParticles, IconParticles, TextColour)
};

class RaceRewards_BonusBlockRaceWorld : public RaceRewards_BonusBlock {
 public:
  void Setup(const RaceSummary& race) override;
  void Finish() override {}
  void WarmupAnimatedItems() override;
  void CooldownAnimatedItems() override;

  void Anim_Bonus_Container() override;
  void Anim_Bonus(int line) override;  // the first one starts the whole reveal
  void Anim_Totals_AddBonus(int /*line*/) override {}
  void Anim_Totals_Final() override {}

 private:
  void OnDestroy() override { mShake.End(); }

  RaceRewards_ResultSide& Side() const { return mHasWon ? *Win : *Lose; }
  void ShowRevealedParts(bool show);
  std::vector<TimedMove> Moves() const;
  std::vector<TimedMove> Effects();  // what a skip leaves out
  void Slam();

  Ref<RaceRewards_ResultSide> Win, Lose;
  Ref<Sprite> Badge;
  Ref<TextSprite> Top, Middle, Bottom;
  Ref<SceneObject> Lights;  // one for each race of the league
  Curve CameraShakeCurve;
  Ref<Animation> OurAnimation;

  std::vector<TimedMove> mMoves;  // made while all stands in its place
  OwnCameraShake mShake;
  bool mHasWon = false, mHasSlammed = false;

  FIELDS(RaceRewards_BonusBlock, Win, Lose, Badge, Top, Middle, Bottom, Lights, CameraShakeCurve,
         OurAnimation)
};
