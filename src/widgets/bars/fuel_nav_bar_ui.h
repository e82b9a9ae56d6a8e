// The fuel gauge at the top of the screen: ten pips that fill up, and drop out when they are spent. A click
// leads to more fuel.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "engine/object/template.h"
#include "ui/stack/i_persistant_ui.h"

class Animation;
class BubbleMessage;
class FuelPipAnim;
class Sprite;
class TextSprite;

class FuelNavBarUI : public Component, public IPersistantUI {
 public:
  // A race waits so long for its fuel to drop out of the gauge.
  static constexpr float SpendAnimationTime = 1.65f;

  void Show(bool show) override;
  void OnScreenChanged(ScreenKey newScreen) override;

  void ShowMessage(const std::string& textId, bool timeout);
  void ClearMessage();
  void OnFuelTap();
  void DeactivateAllPips();
  float ShownPips() const { return mLastShown; }

  bool ButtonEnabled = true;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void Place();

  // ---- What the tank tells
  void UpdateFuelAnimate();
  void UpdateReplenished();
  void UpdateFuelInstant();
  void TellOfFullTank();
  void UpdateFuelTimerUpdated();
  void UpgradeFuelTank();
  void RemoveFuelTankUpgrade();
  void RemoveUnlimitedFuel();

  void DrawPips(float pips, bool show);
  void DrawTank(bool force);
  void FinishSpending();
  void DropPips(int count);
  void TriggerDeltaText();
  void ShowTotal();
  void PlayGlow(const char* clip, int pips);

  // ---- Each frame
  void UpdateSticker();
  void TriggerNextPip();
  void UpdateMessage();
  void UpdateFill();

  Ref<Sprite> Background, Background_Red, BluePips, RedPips, SolidBlue, FuelAnimGlowSprite;
  Colour PipColourHigh, PipColourLow;
  Ref<Animation> FuelAnimGlow, DeltaTextAnimation, UpgradeTankAnimation;
  Ref<TextSprite> DeltaText, TotalGasText;
  Asset<Template> FuelSpendAnim, FuelSpendAnimLow;
  Ref<SceneObject> AnimOffset, Offset, SpecialOfferSticker, UpgradedTankEffects;

  int mLastKnownFuel = 0, mFillTo = 0;
  float mLastShown = 0, mFillFrom = 0, mFillTime = 0;
  bool mIsShowing = false, mIsFilling = false, mWaitsForSpendGlow = false, mHasFilledUp = false;
  float mStickerTimer = 1, mSqueezeLeft = 0;
  std::optional<float> mUntilEmptyMessage, mMessageLeft;
  Ref<BubbleMessage> mMessage;
  std::vector<Ref<FuelPipAnim>> mDroppingPips;

  FIELDS(Component, Background, Background_Red, BluePips, RedPips, SolidBlue, FuelAnimGlowSprite,
         PipColourHigh, PipColourLow, FuelAnimGlow, DeltaTextAnimation, UpgradeTankAnimation, DeltaText,
         TotalGasText, FuelSpendAnim, FuelSpendAnimLow, AnimOffset, Offset, SpecialOfferSticker,
         UpgradedTankEffects)
  METHODS(Component, OnFuelTap)
};
