// The top of the reward screen: the winner's car and the loser's, and between them both names and times, with bars
// that show how close it was.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "visuals/snapshots/car_snapshot_config.h"

class Animation;
class CarGarageInstance;
class ConsumableIconAnim;
class ParticleSystem;
class Sprite;
class TextSprite;
struct RaceSummary;

// All that the block shows of one of the two.
struct WinLoseSide {
  Ref<Animation> Car_Container, Arrow_Container;
  Ref<Sprite> CarSprite;
  Ref<TextSprite> Name, Time;
  Ref<Sprite> BarMiddle;
  Ref<SceneObject> BarRight;
  Ref<Animation> BestTimeStar;

  RECORD(Car_Container, Arrow_Container, CarSprite, Name, Time, BarMiddle, BarRight, BestTimeStar)
};

class RaceRewards_WinLose : public Component {
 public:
  static constexpr float kFullBar = 1.24f;
  static float BarFraction(float curveValue);  // in steps of two hundredths

  virtual void SetText(const RaceSummary& race);
  void WarmupAnimatedItems();
  void CooldownAnimatedItems();

  void Anim_WinLoseBlock_In();
  void Anim_WinloseBlock_WinnerCarIn();
  void Anim_WinloseBlock_LoserCarIn();
  void Anim_WinloseBlock_BarFill();
  void Anim_WinloseBlock_WinnerArrowIn();
  void Anim_WinloseBlock_LoserArrowIn();
  void Anim_StampNewBest();
  void Anim_WinLoseBlock_Slide();

 private:
  void OnLateFrame() override;
  void ShowDriver(const WinLoseSide& side, const std::string& name, float time, const CarGarageInstance* car,
                  CarSnapshotConfig picture) const;
  void StampBesideName(const WinLoseSide& side) const;
  void SetLoserBar(float timeRatio);
  std::vector<Animation*> Parts() const;

  Ref<Animation> WinLose_Container, WinLose_RaceBars;
  WinLoseSide Winner, Loser;
  Curve RaceBarCurve;  // from the winner's time over the loser's to the length of the loser's bar
  float NameWidth = 1;
  Colour PlayerColour = Colours::White;
  Ref<SceneObject> Glory;  // only for the player's own win, as the next
  Ref<ParticleSystem> Confetti;

  bool mPlayerWon = false;

  FIELDS(Component, WinLose_Container, WinLose_RaceBars, Winner, Loser, RaceBarCurve, NameWidth, PlayerColour,
         Glory, Confetti)
};

// Online it also shows whom each of them had hired.
class RaceRewards_WinLoseMultiplayer : public RaceRewards_WinLose {
 public:
  void SetText(const RaceSummary& race) override;

 private:
  Ref<ConsumableIconAnim> ConsumablesWinner, ConsumablesLoser;

  FIELDS(RaceRewards_WinLose, ConsumablesWinner, ConsumablesLoser)
};
