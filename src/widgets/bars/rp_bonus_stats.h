// The badge at the top of the screen that says how much more respect the player earns at the moment.
#pragma once

#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"

class BubbleMessage;
class TextSprite;

class RPBonusStats : public Component, public IPersistantUI {
 public:
  void Show(bool show) override;
  void OnScreenChanged(ScreenKey newScreen) override;

  void SetRPMultiplier(float perCent, bool animate);  // only a rise that can be seen is animated
  void SetRPMultiplierText(float perCent);
  void DisplayBubble();
  void KillBubble();
  void OnRPBonusTap();

  bool ButtonEnabled = true;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void Place();

  Ref<SceneObject> Offset;
  Ref<TextSprite> BonusText;

  float mTarget = 0, mLastKnown = 0, mTime = 0;
  Ref<BubbleMessage> mBubble;

  FIELDS(Component, Offset, BonusText)
  METHODS(Component, OnRPBonusTap)
};
