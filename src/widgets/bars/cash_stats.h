// The player's cash and gold, at the top of the screen. They count to what he has; what he spends drops out
// below, and what he gains glows.
#pragma once

#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"
#include "widgets/bars/counter.h"

class Animation;
class Sprite;
class TextSprite;

class CashStats : public Component, public IPersistantUI {
 public:
  void Show(bool show) override;
  void OnScreenChanged(ScreenKey) override {}

  // ---- For screens that hand out rewards at their own pace. A locked counter stays as it is.
  void CashLockedState(bool locked) { mCanUpdateCash = !locked; }
  void GoldLockedState(bool locked) { mCanUpdateGold = !locked; }
  void OverrideCash(int cash) { mOverrideCash = cash; }  // shown while it is locked; 0 for none
  void Reset(int cash, int gold);

  int DisplayedCash() const { return mCash.Count.Shown(); }
  int DisplayedGold() const { return mGold.Count.Shown(); }
  Vector3 getUITextCashCentre() const;
  Vector3 getUITextGoldCentre() const;
  void SetHeight(float height);
  bool IsVisible() const { return Owner()->IsActive(); }

 private:
  struct Currency {
    std::string (*ToText)(int, bool) = nullptr;
    Ref<TextSprite> Amount, Spent;
    Ref<Animation> SpendEffect;
    Ref<Sprite> Glow;
    float Room = 0;  // for the amount
    Counter Count{};
    bool Glows = false;
  };

  void OnCreate() override;
  void OnFrame() override;
  static void CountTo(Currency& currency, int target, bool jump);
  static void Advance(Currency& currency);
  static void ShowAmount(Currency& currency);

  Ref<TextSprite> uiTxtCash, uiTxtGold, CashAnimText, GoldAnimText;
  Ref<Animation> CashAnim, GoldAnim;
  Ref<Sprite> CashGlow, GoldGlow;

  Currency mCash, mGold;
  int mOverrideCash = 0;
  bool mCanUpdateCash = true, mCanUpdateGold = true;

  FIELDS(Component, uiTxtCash, uiTxtGold, CashAnimText, GoldAnimText, CashAnim, GoldAnim, CashGlow, GoldGlow)
};
