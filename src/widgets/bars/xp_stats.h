// The player's level, and the way to the next one, at the top of the screen. It opens the level-up screen.
#pragma once

#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"

class Animation;
class Sprite;
class TextSprite;

class XPStats : public Component, public IPersistantUI {
 public:
  CLASS_ENUM(GlowState, NONE, RISE, FALL, PULSE)

  void Show(bool show) override;
  void OnScreenChanged(ScreenKey) override {}

  // Both are locked until the player first leaves the home screen.
  void XPLockedState(bool locked) { mCanUpdateXP = !locked; }
  void LevelUpLockedState(bool locked) { mCanLevelUp = !locked; }
  bool IsLevelUpLocked() const { return !mCanLevelUp; }

  void SetToCurrentKnown();             // without counting
  bool DoLevelUpCheck();                // true when it has opened the level-up screen
  static bool DoForceUpdateAndCheck();  // the same, whatever is going on
  void StopGlowPulse() { mGlow = GlowState::FALL; }

  void SetLevelText(int level);
  int DisplayedLevel() const { return mLevel; }
  Vector3 getUITextXPCentre() const;
  void SetHeight(float height);
  bool IsVisible() const { return Owner()->IsActive(); }

 private:
  void OnCreate() override;
  void OnFrame() override;
  void Place();
  void Count(int xp);
  void UpdateGlow();
  void UpdateDisplay();
  void SetFill();

  Ref<TextSprite> uiTxtPlayerLevel, uiTxtLevel;
  Ref<SceneObject> Background, Offset;
  Ref<Sprite> ProgressBar, Glow;
  Ref<Animation> GlowAnimations;
  float GlowValue = 0;  // the clips move it

  bool mCanUpdateXP = false, mCanLevelUp = false, mIsCounting = false;
  int mLevel = -1, mShownXP = 0, mDrawnXP = -1, mStartXP = -1, mTargetXP = -1;
  float mCountTime = 0;
  GlowState mGlow = GlowState::NONE, mLastGlow = GlowState::NONE;

  FIELDS(Component, uiTxtPlayerLevel, uiTxtLevel, Background, Offset, ProgressBar, Glow, GlowAnimations,
         GlowValue)
};
