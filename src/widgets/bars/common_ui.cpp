/*
 * Holds the one set of bars that outlives the scenes, and passes screen changes and visibility on
 * to its parts. OnCreate registers the instance, collects the parts and hides them; OnStart then
 * follows the screen manager. The parts share one interface, so showing, hiding and screen changes
 * are plain loops over mParts. The rank bars are the exception: mRankBarMode picks which of them
 * is seen, and is applied after such a loop. Handlers set up at the start of the program feed
 * events in, and do nothing while no instance exists.
 */
#include "widgets/bars/common_ui.h"

#include "core/scene/template_placeholder.h"
#include "economy/rp_bonus_manager.h"
#include "engine/base/at_start.h"
#include "handover/frontend.h"
#include "profile/player_profile.h"
#include "social/screenshot_capture.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/network_activity.h"
#include "widgets/bars/offer_sticker.h"

COMPONENT(CommonUI)

namespace {

Ref<CommonUI> gCommonUI;

}  // namespace

// These handlers are there before the bars are, so they test gCommonUI rather than call
// Instance(), which would build the bars as a side effect.
AT_START {
  Ask::IsShowingBackButton.AnswerWith([] {
    if (gCommonUI) return gCommonUI->NavBar()->IsShowingBackButton();
    // Without the bars the live screen itself is asked, and no screen means no back button.
    return BarPlaces::LiveScreen() && BarPlaces::LiveScreen()->HasBackButton();
  });
  Ask::MenuBands.AnswerWith([] { return gCommonUI ? gCommonUI->GetMenuBackground() : nullptr; });
  ScreenManager::ScreenClosing.Add(+[] {
    if (gCommonUI) gCommonUI->NavBar()->ShowOverlayInstant(false);
  });
  PlayerProfile::RPChanged.Add(+[](int rp) {
    if (gCommonUI) gCommonUI->GetRPStats()->SetRP(rp);
  });
  RPBonusManager::BonusAdded.Add(+[] {
    // In the other mode the bonus bar is hidden, so its multiplier is left alone.
    if (gCommonUI && gCommonUI->RankBarMode() == eRankBarMode::MULTIPLAYER_RANK)
      gCommonUI->GetRPBonusStats()->SetRPMultiplier(RPBonusManager::NavBarValue(), true);
  });
}

Ref<CommonUI> CommonUI::Instance() {
  // The new object isn't stored here: OnCreate sets gCommonUI, and has to have run by the time the
  // next line returns it.
  if (!gCommonUI) BuildTemplate("CommonUI")->KeepAcrossScenes();
  return gCommonUI;
}

Ref<CommonUI> CommonUI::IfThere() {
  return gCommonUI;
}

void CommonUI::OnCreate() {
  gCommonUI = this;
  // Has to be filled before HideAll, which walks this list. A new part belongs here too, or it
  // misses showing, hiding and screen changes.
  mParts = {&*NavBar(),          &*GetNetworkActivity(), &*GetCashStats(),
            &*GetCarNameStats(), &*GetMenuBackground(),  &*GetXPStats(),
            &*GetRPStats(),      &*FuelStats(),          &*GetRPBonusStats()};
  HideAll();
  ScreenshotCapture::KeepOut(this);  // his money is nobody's business
  ScreenshotCapture::Poses.Add(this, &CommonUI::Sign);
}

void CommonUI::OnStart() {
  const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
  if (!screens) return;
  screens->ScreenChanged.Add(this, &CommonUI::OnScreenChanged);
  // The current screen was entered before the subscription, so it is passed on by hand.
  OnScreenChanged(screens->CurrentScreen());  // it is switched on only once the game's data is there
}

// ---- The parts

Ref<NavigationBar> CommonUI::NavBar() const {
  return NavBarPlaceholder->GetBehaviourOnTemplate<NavigationBar>();
}
Ref<NetworkActivity> CommonUI::GetNetworkActivity() const {
  return NetworkActivityPlaceholder->GetBehaviourOnTemplate<NetworkActivity>();
}
Ref<CashStats> CommonUI::GetCashStats() const {
  return CashStatsPlaceholder->GetBehaviourOnTemplate<CashStats>();
}
Ref<CarNameStats> CommonUI::GetCarNameStats() const {
  return CarNamePlaceholder->GetBehaviourOnTemplate<CarNameStats>();
}
Ref<MenuBackground> CommonUI::GetMenuBackground() const {
  return MenuBackgroundPlaceholder->GetBehaviourOnTemplate<MenuBackground>();
}
Ref<XPStats> CommonUI::GetXPStats() const {
  return XPStatsPlaceholder->GetBehaviourOnTemplate<XPStats>();
}
Ref<RPStats> CommonUI::GetRPStats() const {
  return RPStatsPlaceholder->GetBehaviourOnTemplate<RPStats>();
}
Ref<FuelNavBarUI> CommonUI::FuelStats() const {
  return FuelPlaceholder->GetBehaviourOnTemplate<FuelNavBarUI>();
}
Ref<RPBonusStats> CommonUI::GetRPBonusStats() const {
  return RPBonusStatsHolder->GetBehaviourOnTemplate<RPBonusStats>();
}

// ---- Showing and hiding

void CommonUI::HideAll() {
  for (IPersistantUI* part : mParts) part->Show(false);
  mHideAll = true;
}

void CommonUI::ShowAll() {
  for (IPersistantUI* part : mParts) part->Show(true);
  // The flag has to fall before SetRankBars, which returns at once while it is set. The loop has
  // just shown both kinds of rank bar, and that call hides the wrong one.
  mHideAll = false;
  SetRankBars(mRankBarMode, true);
}

// The game's name is in each picture that he shares.
void CommonUI::Sign(bool picture) {
  if (picture)
    mSignature = BuildTemplate("CommonUI/Signature");
  else
    Destroy(std::exchange(mSignature, nullptr));
}

void CommonUI::TriggerShowFirstTime() {
  ShowAll();
  // The parts are told directly. The rank bars need no second pass, since ShowAll has just set
  // them.
  for (IPersistantUI* part : mParts) part->OnScreenChanged(ScreenID::Home);
}

void CommonUI::OnScreenChanged(ScreenKey newScreen) {
  for (IPersistantUI* part : mParts) part->OnScreenChanged(newScreen);
  // Comes after the loop, so that the mode has the last word on which rank bar is seen.
  UpdateRankBars(newScreen);
}

// The map looks after the rank bars itself.
void CommonUI::UpdateRankBars(ScreenKey id) {
  if (id != ScreenID::CareerModeMap) SetRankBars(mRankBarMode, false);
}

void CommonUI::SetRankBars(eRankBarMode mode, bool updateRP) {
  // Returns before the mode is stored, so a mode asked for while all is hidden is dropped, and
  // ShowAll brings back the earlier one.
  if (mHideAll) return;
  mRankBarMode = mode;
  const bool isOnline = mode == eRankBarMode::MULTIPLAYER_RANK;
  // The number is written before the bar is shown. It needs a profile; without one the bar keeps
  // what it had.
  if (isOnline && updateRP && PlayerProfile::Active()) GetRPStats()->SetRP(Player().GetPlayerRP());
  GetXPStats()->Show(!isOnline);
  GetRPStats()->Show(isOnline);
  GetRPBonusStats()->Show(isOnline);
}

// ---- The sticker and the hint

// A screen that has carried it off may have taken it along.
OfferSticker& CommonUI::Sticker() {
  if (!mSticker) mSticker = BuildTemplate("CommonUI/OfferSticker", Owner())->Get<OfferSticker>();
  return *mSticker;
}

void CommonUI::ShowSpecialOfferSticker(Vector3 position, const std::string& text, float size) {
  Sticker().Show(position, text, size);
}

void CommonUI::ShowDiscountSticker(Vector3 position, int perCent, float size) {
  ShowSpecialOfferSticker(position, LocalisationManager::Format("TEXT_STICKER_DISCOUNT", perCent), size);
}

void CommonUI::HideSpecialOfferSticker() {
  // Tests the member instead of calling Sticker(), which would build a sticker just to hide it.
  if (!mSticker) return;
  mSticker->Owner()->SetActive(false);
  // Taken back from the screen that borrowed it, so that it doesn't go when that screen goes.
  mSticker->Owner()->SetParent(Owner());
}

void CommonUI::SetSpecialOfferStickerParent(SceneObject* parent) {
  // Builds the sticker if need be, so a screen may set the parent before the first showing.
  Sticker().Owner()->SetParent(parent);
}

void CommonUI::ShowBackMessage() {
  // mBackMessage holds a single hint, so the old one goes before its reference is overwritten.
  HideBackMessage();
  const BubblePlace button(NavBar()->BackButton->Owner(), {-0.12f, -0.06f, -0.3f});
  mBackMessage =
      BubbleManager::Instance()->ShowMessage("TEXT_TUTORIAL_TAPBACK_TIP_ANDROID", false, button, false, 0);
}

void CommonUI::HideBackMessage() {
  KillHint(mBackMessage);
}
