// Celebrates a new level: a bar fills, a medal bursts out, and the player collects his gold. Handover::LevelUp
// says from where to where.
#pragma once

#include "engine/base/curve.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"

class Animation;
class DummyTextButton;
class FlareManager;
class FullScreenFlash;
class ParticleSystem;
class Sprite;
class TextSprite;

class LevelUpScreen : public VexaScreen {
 public:
  // Celebrate goes through these in order from ProgressBar on. Initial stands both for a show not
  // yet begun and for a reward already collected.
  CLASS_ENUM(LevelUpState, Initial, ProgressBar, HideNumber, Pause, Explosion, Finished)

  ScreenKey ID() const override { return ScreenID::LevelUp; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }
  // The flag is ignored: the show starts from its beginning each time.
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  // Celebrate moves it on and CollectRewardAction resets it.
  LevelUpState CurrentState() const { return mState; }

 private:
  void ShowTexts();
  void SetUpButtons();
  void SetButtonsState(BaseRuntimeControl::State state);
  void HideButtons(bool hide);
  void SetShareButtonString();

  // Celebrate awaits the next two in turn, so the fade can't begin before the bar is full.
  Routine Celebrate();
  Routine FillBar();
  Routine HideNumber();
  void Explode();
  void ShowNumber(int level);
  void ShowBarEffects(bool show);
  float BarFront() const;

  void CollectRewardAction();
  void OnShareButton();

  // ChangingNumber counts along with the bar, while CoinNumber holds the new level from the start,
  // on a medal that appears later.
  Ref<TextSprite> Title, SubTitle, LevelText, ChangingNumber, GoldNumber, CoinNumber;
  Ref<Sprite> ProgressBar;
  Ref<SceneObject> Bar, Front;  // the second carries all that moves with the bar's front
  Ref<DummyTextButton> CollectButton, TwitterButton;
  Ref<Animation> Coin, LevelUpAnimation;
  Ref<FlareManager> Flare;
  Ref<FullScreenFlash> Flash;
  std::vector<Ref<ParticleSystem>> BarParticles, Explosions;
  std::vector<Ref<SceneObject>> BarGlows;
  Curve CurveControlShake;
  // FillBar reads it in each frame for the bar, the number and the flare, and sets it to 1 once
  // the clip has stopped.
  float BarPosition = 0;  // the clip moves it from 0 to 1
  // The first is the length of the number's fade, the second the pause in which the new level
  // stands before the medal comes.
  float WaitHide = 0.2f, WaitBeforeExplosion = 0.5f;

  LevelUpState mState = LevelUpState::Initial;
  // Started by Explode and ended by OnDeactivate, so that it doesn't outlast the screen.
  OwnCameraShake mShake;

  FIELDS(VexaScreen, Title, SubTitle, LevelText, ChangingNumber, GoldNumber, CoinNumber, ProgressBar, Bar,
         Front, CollectButton, TwitterButton, Coin, LevelUpAnimation, Flare, Flash, BarParticles, Explosions,
         BarGlows, CurveControlShake, BarPosition, WaitHide, WaitBeforeExplosion)
  METHODS(VexaScreen, CollectRewardAction, OnShareButton)
};
