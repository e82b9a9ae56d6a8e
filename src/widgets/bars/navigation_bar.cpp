/*
 * Ties the bar to whichever screen is live: a change of screen, or showing the bar, asks that
 * screen whether it has a way back, and a tap on the button is handed to the same screen. Sliding
 * is left to NavBarAnimationManager, with which OnCreate registers the bar's parts. The shade is a
 * small state machine: ShowOverlay starts a fade, OnFrame carries it on, and ShowOverlayInstant
 * settles it and switches the click blocker with it.
 */
#include "widgets/bars/navigation_bar.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/nav_bar_animation_manager.h"

COMPONENT(NavigationBar)

using State = BaseRuntimeControl::State;

void NavigationBar::OnCreate() {
  Screen::Resized.Add(this, &NavigationBar::FitToScreen);
  FitToScreen();
  // Kept before a popup can pull the button forward, so that ResetShopButtonPosition has a depth
  // to go back to.
  mShopButtonZ = ShopButton->Owner()->LocalPosition().z;
  const Ref slide = NavBarAnimationManager::Instance();
  for (SceneObject* each : NavBarSubscribers) slide->Subscribe(each);
  // Once the bar has slid in, the click blocker is set afresh from the shade's state: on only if
  // the shade is fully showing.
  slide->HasCome.Add(this, &NavigationBar::CheckBlocker);
}

void NavigationBar::OnStart() {
  ShowOverlay(false);
}

void NavigationBar::FitToScreen() {
  // The bar is never narrower than 1024 pixels, and otherwise two pixels wider than the screen:
  // 800 gives 1024, 1920 gives 1922.
  const float width = ResolutionManager::PixelSizeToWorldSpaceSize(std::max(1024, Screen::Width() + 2));
  Background->SetWidth(width);
  Overlay_BG->SetWidth(width);
  Overlay_BlockClick->SetWidth(width);
}

void NavigationBar::OnFrame() {
  constexpr float kBetweenSheens = 10;
  if (mOverlay == OverlayState::FadeIn || mOverlay == OverlayState::FadeOut) FadeOverlay();
  // The sheen's timer stands still while the shade is up or fading, or the shop button is hidden,
  // so the ten seconds count only time in which the button could be seen.
  if (mOverlay != OverlayState::NotShowing || !ShopButton->IsActive()) return;
  mSheenTimer += Time::Delta();
  if (mSheenTimer <= kBetweenSheens) return;
  AnimationUtils::PlayAnim(ShopButton->Get<Animation>());
  mSheenTimer = 0;
}

float NavigationBar::GetHeight() const {
  constexpr int kShadow = 20;
  return Background->Height() - ResolutionManager::PixelSizeToWorldSpaceSize(kShadow);
}

float NavigationBar::GetHeightTight() const {
  return NavBarAnimationManager::Instance()->AmountShowing() * (GetHeight() - 0.04f);
}

// ---- What is shown

void NavigationBar::Show(bool show) {
  for (SceneObject* part : {Background->Owner(), Vexa->Owner(), ShopButton->Owner()}) part->SetActive(show);
  // The wish set by ShowRacingSprite outlives a hidden bar: it is remembered there and applied
  // here when the bar returns.
  Racing->Owner()->SetActive(show && mShowRacingSprite);
  FollowScreensBackButton(show);
}

void NavigationBar::OnScreenChanged(ScreenKey) {
  // DisableAllButtons leaves this flag true, so its effect ends with the next screen.
  // DisableAllButtonOperability clears it, and then changing screens no longer brings the buttons
  // back.
  if (mButtonsOperable) EnableAllButtonOperability();
  FollowScreensBackButton(true);
}

void NavigationBar::ShowRacingSprite(bool show) {
  mShowRacingSprite = show;
  Racing->Owner()->SetActive(show && Background->Owner()->IsActive());
}

// ---- The way back

void NavigationBar::FollowScreensBackButton(bool isShown) {
  const VexaScreen* screen = BarPlaces::LiveScreen();
  isShown&& screen && screen->HasBackButton() ? ShowBackButton() : HideBackButton();
}

bool NavigationBar::IsShowingBackButton() const {
  // The button has no runtime part until it has been woken, so that is tested first and counts as
  // not showing.
  return BackButton->Runtime() && BackButton->Runtime()->Owner()->IsActive();
}

void NavigationBar::ShowBackButton() {
  constexpr float kTextSize = 0.12f, kRoomForText = 0.44f;
  BackButton->ForceAwake();
  BackButton->SetText("TEXT_BUTTON_BACK", false, true);  // the language may have changed
  BackButton->GetTextSprite()->CharacterSize = kTextSize;
  LocalisationManager::AdjustText(*BackButton->GetTextSprite(), kRoomForText);
  BackButton->SetCurrentState(State::Active);
  BackButton->Runtime()->Show(true);
}

void NavigationBar::HideBackButton() {
  if (!BackButton->Runtime()) return;
  BackButton->SetCurrentState(State::Disabled);
  BackButton->Runtime()->Show(false);
}

void NavigationBar::OnTap() {
  VexaScreen* screen = BarPlaces::LiveScreen();
  if (!screen || !screen->HasBackButton()) return;
  // The home screen has nothing below it to back up to in the usual way, so it gets the same call
  // as the device's own back key, without the sound.
  if (screen->ID() == ScreenID::Home) return screen->OnAndroidBackButton();
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  screen->RequestBackup();
}

// ---- The other buttons

void NavigationBar::OnShop() {
  // The enabled flag is tested first, so a disabled shop button never reaches the touch manager.
  if (!ShopButtonIsEnabled || !TouchManager::AttemptToUseButton("shop cart")) return;
  const ScreenKey current = BarPlaces::CurrentScreen();
  // The shop must not be pushed on top of itself.
  if (current == ScreenID::Shop || current == ScreenID::ShopOverview || current == ScreenID::Dummy) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  VexaScreenManager::Instance()->PushSingletonScreen(ScreenID::ShopOverview);
  mPopupCallback();
  if (PopUpManager::Instance()->isShowingPopUp()) PopUpManager::Instance()->KillPopUp();
}

void NavigationBar::ForceEnableShopButtonForPopup(float targetZ, Callback<> popupCallback) {
  const Vector3 place = ShopButton->Owner()->Position();
  // The depth here is in world space, 0.04 less than the popup's: a target of -2 puts the button
  // at -2.04. Its place across and up stays as it is.
  ShopButton->Owner()->SetPosition({place.x, place.y, targetZ - 0.04f});
  mPopupCallback = std::move(popupCallback);
}

void NavigationBar::ResetShopButtonPosition() {
  // This restores the local depth, which holds whatever the bar's parent does, and drops the
  // callback so that a later tap doesn't call a popup that is gone.
  SceneObjectHelper::SetLocalZ(ShopButton->Owner(), mShopButtonZ);
  mPopupCallback = nullptr;
}

void NavigationBar::SetButtonsEnabled(bool enabled) {
  ShopButtonIsEnabled = enabled;
  CommonUI::Instance()->FuelStats()->ButtonEnabled = enabled;
  CommonUI::Instance()->GetRPBonusStats()->ButtonEnabled = enabled;
}

void NavigationBar::DisableAllButtons() {
  // Only ShowBackButton makes this button active again; enabling the others through
  // SetButtonsEnabled doesn't touch it.
  if (BackButton->Runtime()) BackButton->SetCurrentState(State::Disabled);
  SetButtonsEnabled(false);
}

void NavigationBar::DisableAllButtonOperability() {
  DisableAllButtons();
  mButtonsOperable = false;
}

void NavigationBar::EnableAllButtonOperability() {
  SetButtonsEnabled(true);
  mButtonsOperable = true;
}

// ---- The shade

void NavigationBar::ShowOverlay(bool show) {
  const bool isShown = mOverlay == OverlayState::FadeIn || mOverlay == OverlayState::Showing;
  // A fade already heading the right way is left to run, so repeated calls don't start it over.
  if (show == isShown) return;
  // Both directions need the shade's object active and the clicks blocked while it fades. This
  // call also sets the state to Showing, so the fade state has to be set after it.
  ShowOverlayInstant(true);
  mOverlay = show ? OverlayState::FadeIn : OverlayState::FadeOut;
  // The time runs up from 0 when fading in and down from OverlayFadeTime when fading out. A fade
  // turned round midway therefore starts from its full end, not from where it stood.
  mFadeTime = show ? 0 : OverlayFadeTime;
  SetShade(show ? 0 : 1);
}

void NavigationBar::ShowOverlayInstant(bool show) {
  mOverlay = show ? OverlayState::Showing : OverlayState::NotShowing;
  Overlay_BG->Owner()->SetActive(show);
  SetShade(show ? 1 : 0);
  SetStopNavInteraction(show);
}

void NavigationBar::SetStopNavInteraction(bool active) {
  Overlay_BlockClick->Owner()->SetActive(active);
}

void NavigationBar::SetOverlayTitle(const std::string& text) {
  CommonUI::Instance()->GetCarNameStats()->SetForLongName(text);
}

void NavigationBar::FadeOverlay() {
  const bool fadesIn = mOverlay == OverlayState::FadeIn;
  mFadeTime += fadesIn ? Time::Delta() : -Time::Delta();
  // With a fade time of 1, a quarter of a second into a fade in gives 0.25: the curve is read at
  // 0.25 and the car's name or racing sign is down to 0.75.
  const float share = Clamp01(mFadeTime / OverlayFadeTime);
  if (fadesIn && share == 1) mOverlay = OverlayState::Showing;
  // Only here, at the end of the fade out, are the shade's object switched off and the clicks let
  // through again.
  if (!fadesIn && share == 0) ShowOverlayInstant(false);
  SetShade(share);
}

// It is no higher than the bar, so what hangs below the bar goes while it is there.
void NavigationBar::SetShade(float share) {
  // The curve shapes the shade alone; what it covers fades in a straight line against it.
  Overlay_BG->Tint.A = Overlay_BackgroundCurve.At(share);
  Racing->Tint.A = 1 - share;
  for (Sprite* sprite : Vexa->Owner()->GetAllBelow<Sprite>(true)) sprite->Tint.A = 1 - share;
}
