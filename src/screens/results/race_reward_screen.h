// What a race has brought: both cars and their times, the prize line by line, and the figures. The race builds it
// while it loads, puts it away, and shows it after the finish. The clips "Rewards_ScreenFlow" and
// "Rewards_ScreenFlowPostSpy" say when each part comes in.
#pragma once

#include "core/singleton.h"
#include "handover/results.h"
#include "screens/results/vexa_post_race_screen.h"
#include "ui/stack/screens/career_screens.h"

class Animation;
class BubbleMessage;
class RaceRewards_BonusBlock;
class RaceRewards_Stats;
class RaceRewards_WinLose;
class Sprite;

class RaceRewardScreen : public LastMade<RaceRewardScreen, VexaPostRaceScreen> {
 public:
  static void OnStep(ResultsStep step);    // of the race
  static inline bool DoNotUpdate = false;  // while the race builds it

  ScreenKey ID() const override { return ScreenID::RaceRewards; }
  bool HasBackButton() const override { return false; }
  void OnActivate(bool alreadyOnStack) override;
  void ResetScreen() override { WarmupAnimatedItems(); }
  void FinishScreen(bool finishAnims) override;
  bool IsFinished() const override { return mScreenFinished; }
  bool IsShow() const override { return !mScreenFinished; }  // the prize is still being counted

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  void BuildBlocks();
  void FitToScreen();
  void StartShow();
  void HideRace();
  void SetupBonusBlock();
  void UpdateSeasonData();
  void WarmupAnimatedItems();
  void CooldownAnimatedItems();
  void OnScreenClick() override { FinishScreen(true); }

  // ---- Hints over the tiles
  bool DoTweetNagDetection();
  void KillTwitterNagger() override;
  void ShowRestartNagger();
  Routine StopRecordingIn(float seconds);
  void StoppedRecording();

  // ---- What the clips call. Lines count from 1.
  void Anim_WinLoseBlock_In();
  void Anim_WinloseBlock_WinnerCarIn();
  void Anim_WinloseBlock_LoserCarIn();
  void Anim_WinloseBlock_BarFill();
  void Anim_WinloseBlock_WinnerArrowIn();
  void Anim_WinloseBlock_LoserArrowIn();
  void Anim_StampNewBest();
  void Anim_WinLoseBlock_Slide();
  void Anim_OnFinishPreSpyAnim();
  void Anim_Bonus_Container();
  void Anim_Bonus(int line);
  void Anim_Totals_AddBonus(int line);
  void Anim_Totals_Final();
  void Anim_StatsIn();
  void Anim_Finished() { FinishScreen(false); }
  void PauseBonusAnimation();  // until the next frame
  void ResumeBonusAnimation();
  void SetFlowSpeed(float speed);

  Ref<Animation> Flow;
  Ref<Sprite> Backdrop;      // shows the strip of the race
  Ref<SceneObject> Content;  // shrinks in a narrow window
  float ContentWidth = 6;
  Ref<SceneObject> BonusBlockHolder, WinLoseHolder, StatsOffset, LoadingInfo;
  Asset<Template> BonusBlockTemplate_Default, BonusBlockTemplate_RaceWorld;
  Asset<Template> WinLoseTemplate_Default, WinLoseTemplate_Multiplayer;
  Ref<RaceRewards_Stats> Stats_Container;

  Ref<RaceRewards_BonusBlock> mBonusBlock;
  Ref<RaceRewards_WinLose> mWinLoseBlock;
  Ref<BubbleMessage> mTwitterNagger, mRestartNagger;
  bool mScreenFinished = false, mBonusBlockSetup = false, mAnimationsArePaused = false;
  std::optional<std::vector<std::string>> mLayersOfRace;  // what the main camera saw

  FIELDS(VexaPostRaceScreen, Flow, Backdrop, Content, ContentWidth, BonusBlockHolder, WinLoseHolder,
         StatsOffset, LoadingInfo, BonusBlockTemplate_Default, BonusBlockTemplate_RaceWorld,
         WinLoseTemplate_Default, WinLoseTemplate_Multiplayer, Stats_Container)
  METHODS(VexaPostRaceScreen, Anim_WinLoseBlock_In, Anim_WinloseBlock_WinnerCarIn,
          Anim_WinloseBlock_LoserCarIn, Anim_WinloseBlock_BarFill, Anim_WinloseBlock_WinnerArrowIn,
          Anim_WinloseBlock_LoserArrowIn, Anim_StampNewBest, Anim_WinLoseBlock_Slide, Anim_OnFinishPreSpyAnim,
          Anim_Bonus_Container, Anim_Bonus, Anim_Totals_AddBonus, Anim_Totals_Final, Anim_StatsIn,
          Anim_Finished, PauseBonusAnimation)
};
