// The bar at the top of the frontend, with the way back, the way to the shop, and a shade that can cover it.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/stack/i_persistant_ui.h"

class Button;
class DummyTextButton;
class Sprite;

class NavigationBar : public Component, public IPersistantUI {
 public:
  CLASS_ENUM(OverlayState, NotShowing, FadeIn, FadeOut, Showing)

  void Show(bool show) override;
  void OnScreenChanged(ScreenKey newScreen) override;
  void ShowRacingSprite(bool show);  // in the place of the car's name

  float GetHeight() const;
  float GetHeightTight() const;  // 0 unless it stands in the screen

  // ---- The way back. There is no key on the device for it, so the bar always has its own button.
  bool IsShowingBackButton() const;
  void ShowBackButton();
  void HideBackButton();
  void RevalidateBackButton() { ShowBackButton(); }

  // ---- The buttons
  void DisableAllButtons();            // until the next screen
  void DisableAllButtonOperability();  // until they are enabled
  void EnableAllButtonOperability();
  void ForceEnableShopButtonForPopup(float targetZ, Callback<> popupCallback);  // in front of that popup
  void ResetShopButtonPosition();
  void OnTap();
  void OnShop();

  // ---- The shade, which takes every click
  void ShowOverlay(bool show);
  void ShowOverlayInstant(bool show);
  void SetStopNavInteraction(bool active);
  void CheckBlocker() { SetStopNavInteraction(mOverlay == OverlayState::Showing); }
  void SetOverlayTitle(const std::string& text);
  bool IsShowingFullNavBar() const { return mOverlay != OverlayState::Showing; }

  Ref<DummyTextButton> BackButton;
  Ref<Button> ShopButton;
  Ref<Sprite> StarterPackIcon;
  bool ShopButtonIsEnabled = true;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void FitToScreen();
  void FollowScreensBackButton(bool isShown);
  void SetButtonsEnabled(bool enabled);
  void FadeOverlay();
  void SetShade(float share);

  Ref<Sprite> Background, Vexa, Racing, Overlay_BG;
  Ref<Button> Overlay_BlockClick;
  Curve Overlay_BackgroundCurve;
  float OverlayFadeTime = 1;
  std::vector<Ref<SceneObject>> NavBarSubscribers;

  OverlayState mOverlay = OverlayState::NotShowing;
  float mFadeTime = 0, mSheenTimer = 0, mShopButtonZ = 0;
  bool mButtonsOperable = true, mShowRacingSprite = true;
  Callback<> mPopupCallback;

  FIELDS(Component, BackButton, StarterPackIcon, Background, Vexa, Racing, Overlay_BG, Overlay_BlockClick,
         ShopButton, Overlay_BackgroundCurve, OverlayFadeTime, NavBarSubscribers)
  METHODS(Component, OnTap, OnShop)
};
