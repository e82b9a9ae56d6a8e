/*
 * Draws the fuel gauge on the top bar and plays what happens to the tank. The amount is read
 * afresh from the profile; events of the FuelManager merely start a fill or a spending, and
 * OnFrame carries these through to a final DrawTank. Two memories link the steps: mLastShown is
 * where a fill begins, and mLastKnownFuel is what a change is measured against, so it may be
 * updated only after the pips and the delta text have used it. One bubble at a time tells of a
 * full or an empty tank.
 */
#include "widgets/bars/fuel_nav_bar_ui.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "economy/fuel_manager.h"
#include "economy/special_offers_controller.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/app/screen.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "social/achievements_controller.h"
#include "texts/localisation_manager.h"
#include "ui/attention.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/fuel_pip_anim.h"
#include "widgets/bars/nav_bar_animation_manager.h"

COMPONENT(FuelNavBarUI)

namespace {

constexpr int kVisiblePips = 10, kRedPips = 3;
constexpr float kFillTime = 0.4f, kPipWidth = 0.04f, kSqueezeTime = 0.2f, kMessageTime = 3;

int Fuel() {
  return PlayerProfile::Active() ? Player().GetFuel() : 0;
}

bool IsUnlimited() {
  return PlayerProfile::Active() && UnlimitedFuelManager::IsActive();
}

bool IsFull() {
  // Unlimited fuel doesn't count as full, which keeps the notice of a full tank away.
  return Fuel() >= FuelManager::Instance().CurrentMaxFuel() && !IsUnlimited();
}

bool IsInRace() {
  const ScreenKey screen = BarPlaces::CurrentScreen();
  return screen == ScreenID::Dummy || screen == ScreenID::Pause;
}

bool IsBarFullyShown() {
  return CommonUI::Instance()->NavBar()->IsShowingFullNavBar();
}

std::string UnlimitedTimeLeft() {
  const int seconds = TruncateToInt(UnlimitedFuelManager::TimeRemaining().TotalSeconds());
  // 754 seconds give 12 minutes and 34 seconds; 3725 give 1 hour and 2 minutes.
  if (seconds < 3600)
    return LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES_AND_SECONDS", seconds / 60, seconds % 60);
  return LocalisationManager::Format("TEXT_UNITS_TIME_HOURS_AND_MINUTES", seconds / 3600, seconds / 60 % 60);
}

// True in the frame in which a timer that runs comes to its end.
bool RunsOut(std::optional<float>& timer) {
  // A timer that isn't set doesn't run and never ends. Resetting it at the end makes the answer
  // true just once.
  if (!timer || (*timer -= Time::Delta()) > 0) return false;
  timer.reset();
  return true;
}

}  // namespace

void FuelNavBarUI::OnCreate() {
  Screen::Resized.Add(this, &FuelNavBarUI::Place);
  Place();
  NavBarAnimationManager::Instance()->Subscribe(Offset);
  if (!FuelManager::IfThere()) return;
  FuelManager& tank = FuelManager::Instance();
  tank.OnFuelPurchase.Add(this, &FuelNavBarUI::UpdateFuelAnimate);
  tank.OnFuelAutoReplenish.Add(this, &FuelNavBarUI::UpdateReplenished);
  tank.OnFuelSpend.Add(this, &FuelNavBarUI::UpdateFuelInstant);
  tank.OnFuelTankUpgraded.Add(this, &FuelNavBarUI::UpgradeFuelTank);
  tank.OnFuelTankUpgradeRevoked.Add(this, &FuelNavBarUI::RemoveFuelTankUpgrade);
  tank.OnFuelUnlimitedRevoked.Add(this, &FuelNavBarUI::RemoveUnlimitedFuel);
  tank.OnFuelTimerUpdated.Add(this, &FuelNavBarUI::UpdateFuelTimerUpdated);
}

void FuelNavBarUI::Place() {
  BarPlaces::PlaceAcross(Offset, 0.25f, -0.3f);
}

void FuelNavBarUI::Show(bool show) {
  mIsShowing = show;
  Owner()->SetActive(show);
  if (!show) {
    DeltaTextAnimation->Stop();
    DeactivateAllPips();
    return;
  }
  // Taken anew at each showing, so that fuel gained or spent while hidden isn't announced as a
  // change.
  mLastKnownFuel = Fuel();
  DrawTank(true);
  if (!PlayerProfile::Active() || !Player().HasUpgradedFuelTank) return RemoveFuelTankUpgrade();
  UpgradedTankEffects->SetActive(true);
  // Goes straight to the end of the clip; UpgradeFuelTank is what plays it through.
  AnimationUtils::PlayLastFrame(UpgradeTankAnimation);
}

void FuelNavBarUI::OnScreenChanged(ScreenKey newScreen) {
  ClearMessage();
  // The bubble waits 0.2 seconds. UpdateMessage looks at the screen again then, and drops it if
  // the player has left the map.
  if (newScreen == ScreenID::CareerModeMap && Fuel() == 0) mUntilEmptyMessage = 0.2f;
}

void FuelNavBarUI::OnFuelTap() {
  // ButtonEnabled comes first, so a disabled gauge doesn't make an attempt on the touch manager.
  if (!ButtonEnabled || !TouchManager::AttemptToUseButton("FuelNavBarButton")) return;
  Offset->SetLocalScale({0.85f, 0.85f, 1});
  mSqueezeLeft = kSqueezeTime;
  VexaScreenManager::Instance()->PopToOrPushScreen(ScreenID::GetMoreFuel);
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
}

// ---- Each frame

void FuelNavBarUI::OnFrame() {
  UpdateSticker();
  TriggerNextPip();
  // The second half of UpdateFuelInstant: the tank is redrawn and the pips drop once the glow has
  // ended.
  if (mWaitsForSpendGlow && !FuelAnimGlow->IsPlaying()) FinishSpending();
  UpdateMessage();
  // Time is taken off only while some is left, so the scale is restored once, in the frame that
  // crosses zero.
  if (mSqueezeLeft > 0 && (mSqueezeLeft -= Time::Delta()) <= 0) Offset->SetLocalScale(1);
  FuelAnimGlowSprite->SetShown(FuelAnimGlow->IsPlaying());
  DeltaText->SetShown(DeltaTextAnimation->IsPlaying());
  if (mIsFilling) UpdateFill();
}

void FuelNavBarUI::UpdateSticker() {
  if ((mStickerTimer += Time::Delta()) < 1) return;
  // Subtracting 1 instead of setting 0 keeps the rest of the frame, so the checks don't drift from
  // once a second.
  mStickerTimer -= 1;
  const SpecialOffer* offer = PlayerProfile::Active() ? SpecialOffersController::GetCurrentOffer() : nullptr;
  SpecialOfferSticker->SetActive(offer && offer->Type == SpecialOffer::OfferType::Fuel);
}

void FuelNavBarUI::TriggerNextPip() {
  // Pips that are gone leave empty references. They are removed first, as the loop below follows
  // each reference and takes the next entry as the next to fall.
  std::erase_if(mDroppingPips, [](const Ref<FuelPipAnim>& pip) { return !pip; });
  // Written as i + 1 < size because size() - 1 would wrap round on an empty list. At most one pip
  // is started in a frame.
  for (size_t i = 0; i + 1 < mDroppingPips.size(); ++i)
    if (mDroppingPips[i]->CanTriggerNext()) return mDroppingPips[i + 1]->Play();
}

void FuelNavBarUI::UpdateMessage() {
  // A notice is a bubble with a time limit. The one for an empty tank has none, so neither the
  // clock nor a banner closes it here.
  const bool isNotice = mMessage && mMessageLeft;
  // Returning here also stops the clock, so the notice has its remaining time once the pop-up is
  // gone.
  if (isNotice && Attention::Now() == Attention::Holder::PopUp) return;  // he can't read it
  const bool isCovered = AchievementsController::IsAnnouncing();  // the banner reaches as far as the notice
  if (RunsOut(mMessageLeft) || (isNotice && (isCovered || BubbleManager::Instance()->IsInTheWay(*mMessage))))
    ClearMessage();
  if (mHasFilledUp && !isCovered && Attention::IsFree()) TellOfFullTank();
  // The timer is used up even on another screen, so the bubble doesn't turn up later on the map.
  if (!RunsOut(mUntilEmptyMessage) || BarPlaces::CurrentScreen() != ScreenID::CareerModeMap) return;
  ShowMessage("TEXT_NAVBAR_POPDOWN_FUEL_EMPTY", false);
  // A tap on the bubble does the same as a tap on the gauge.
  mMessage->AddTapCallback({this, &FuelNavBarUI::OnFuelTap});
}

void FuelNavBarUI::UpdateFill() {
  mFillTime += Time::Delta();
  // Filling from 4 to 8, the gauge stands at 6 after 0.2 of the 0.4 seconds.
  if (mFillTime < kFillTime)
    return DrawPips(Lerp(mFillFrom, static_cast<float>(mFillTo), mFillTime / kFillTime), true);
  mFillTime = 0;
  mIsFilling = false;
  DrawTank(false);
}

// ---- Drawing

void FuelNavBarUI::DrawPips(float pips, bool show) {
  mLastShown = pips;
  // 5 pips fill half of the blue row, 3 fill 0.3 of the red one, and 12 give the solid bar, as
  // does unlimited fuel. An empty tank sets the progress to -1 rather than 0.
  const bool isSolid = pips > kVisiblePips || IsUnlimited(), isLow = pips <= kRedPips;
  SolidBlue->Owner()->SetActive(show && isSolid);
  RedPips->Owner()->SetActive(show && !isSolid && isLow);
  BluePips->Owner()->SetActive(show && !isSolid && !isLow);
  (isLow ? RedPips : BluePips)->OwnMaterial()->SetFloat("_Progress", pips > 0 ? pips / kVisiblePips : -1);
}

void FuelNavBarUI::DrawTank(bool force) {
  DrawPips(static_cast<float>(Fuel()), force || !IsInRace());
  // Goes by the real amount, not by the pips drawn, so during a fill the background keeps its
  // colour until the closing DrawTank.
  const bool isLow = Fuel() <= kRedPips && !IsUnlimited();
  Background->Owner()->SetActive(!isLow);
  Background_Red->Owner()->SetActive(isLow);
  ShowTotal();
}

// What the pips can't show.
void FuelNavBarUI::ShowTotal() {
  TotalGasText->Owner()->SetActive(IsUnlimited() || Fuel() > kVisiblePips);
  TotalGasText->Text = IsUnlimited() ? UnlimitedTimeLeft() : std::to_string(Fuel());
}

void FuelNavBarUI::TriggerDeltaText() {
  // Stores the new amount while reading the old one: from 7 to 5 gives -2. A second call without a
  // change gives 0 and shows nothing.
  const int change = Fuel() - std::exchange(mLastKnownFuel, Fuel());
  ShowTotal();
  // ShowTotal has to run before this, since a visible total already tells the change and makes the
  // delta text needless.
  if (change == 0 || !mIsShowing || TotalGasText->Owner()->ActiveFlag()) return;
  DeltaText->Text = (change > 0 ? "+" : "") + std::to_string(change);
  AnimationUtils::PlayAnim(DeltaTextAnimation);
}

void FuelNavBarUI::PlayGlow(const char* clip, int pips) {
  FuelAnimGlowSprite->Tint = pips > kRedPips ? PipColourHigh : PipColourLow;
  AnimationUtils::PlayAnim(FuelAnimGlow, clip);
}

// ---- What the tank tells

void FuelNavBarUI::UpdateFuelAnimate() {
  ClearMessage();
  mIsFilling = true;
  // Starts from what is drawn, so a purchase in the middle of a fill goes on without a jump.
  mFillFrom = mLastShown;
  mFillTo = Fuel();
  PlayGlow("GlowPulse", Fuel());
  if (IsBarFullyShown()) TriggerDeltaText();
  mLastKnownFuel = Fuel();  // the next pips drop from here
}

void FuelNavBarUI::UpdateReplenished() {
  if (!Owner()->IsActive()) return;
  UpdateFuelAnimate();
  // Just a mark: UpdateMessage gives the notice when nothing else holds the player's attention.
  mHasFilledUp = IsFull();
}

void FuelNavBarUI::TellOfFullTank() {
  // Cleared before the checks, so a notice that can't be shown now is dropped instead of tried
  // again in each frame.
  mHasFilledUp = false;
  if (BarPlaces::CurrentScreen() == ScreenID::Showroom) return;  // its buttons stand where the notice would
  // Asked again because the notice may have waited, and fuel may have been spent since.
  if (IsBarFullyShown() && IsFull()) ShowMessage("TEXT_NAVBAR_POPDOWN_FUEL_REFILL", true);
}

void FuelNavBarUI::UpdateFuelInstant() {
  ClearMessage();  // of a full tank
  mIsFilling = false;
  if (IsInRace()) {
    // Makes the amount spent 0, so FinishSpending redraws the tank without dropping pips.
    mLastKnownFuel = Fuel();
    return FinishSpending();
  }
  AudioManager::PlaySound(AudioEvent::Frontend_FuelSpend);
  mWaitsForSpendGlow = true;
  // mLastKnownFuel still holds the amount before the spending, and the glow takes its colour from
  // that.
  PlayGlow("GlowFlashRise", mLastKnownFuel);
}

void FuelNavBarUI::FinishSpending() {
  mIsFilling = mWaitsForSpendGlow = false;
  DrawTank(false);
  const int spent = mLastKnownFuel - Fuel();
  // DropPips needs at least one pip, as it plays the front of its list.
  if (spent > 0 && Owner()->IsActive() && IsBarFullyShown()) {
    // Has to come before TriggerDeltaText, which overwrites the mLastKnownFuel that the slots are
    // counted from.
    DropPips(spent);
    TriggerDeltaText();
  }
  mLastKnownFuel = Fuel();
}

void FuelNavBarUI::DropPips(int count) {
  for (FuelPipAnim* pip : std::exchange(mDroppingPips, {}))
    if (pip) Destroy(pip->Owner());
  for (int i = 1; i <= count; ++i) {
    // Counts down from the last filled slot: spending 2 of 5 drops slots 4 and 3. Above 10 the
    // slot is held at 9, the last one on the gauge. Slots 0 to 2 use the low pip, in step with
    // kRedPips.
    const int slot = std::min(mLastKnownFuel - i, kVisiblePips - 1);
    const Ref pip =
        (slot >= kRedPips ? FuelSpendAnim : FuelSpendAnimLow)->Build(AnimOffset)->Get<FuelPipAnim>();
    pip->Prepare({static_cast<float>(slot) * kPipWidth, 0, 0});
    mDroppingPips.push_back(pip);
  }
  // Starts the first alone; TriggerNextPip sets off the others in turn.
  mDroppingPips.front()->Play();
}

void FuelNavBarUI::DeactivateAllPips() {
  for (FuelPipAnim* pip : mDroppingPips)
    if (pip) pip->Deactivate();
}

void FuelNavBarUI::UpdateFuelTimerUpdated() {
  // Unlimited fuel changes the bar and its background as well, so the whole tank is redrawn.
  // Otherwise the number is enough.
  IsUnlimited() ? DrawTank(false) : ShowTotal();
}

void FuelNavBarUI::UpgradeFuelTank() {
  UpgradedTankEffects->SetActive(true);
  AnimationUtils::PlayAnim(UpgradeTankAnimation);
}

void FuelNavBarUI::RemoveFuelTankUpgrade() {
  UpgradedTankEffects->SetActive(false);
  AnimationUtils::PlayFirstFrame(UpgradeTankAnimation);
}

void FuelNavBarUI::RemoveUnlimitedFuel() {
  DrawTank(false);
}

// ---- The bubble

void FuelNavBarUI::ShowMessage(const std::string& textId, bool timeout) {
  ClearMessage();
  // One that stays keeps off the opponent on the map.
  const auto [x, pointer] = timeout ? std::pair(0.1f, 0.05f) : std::pair(0.0f, 0.4f);
  mMessage =
      BubbleManager::Instance()->ShowMessage(textId, false, {Offset, {x, -0.1f, -0.1f}}, false, pointer);
  // Without a limit the bubble stays until ClearMessage, for instance at the next change of
  // screen.
  if (timeout) mMessageLeft = kMessageTime;
}

void FuelNavBarUI::ClearMessage() {
  DismissHint(mMessage);
  // The limit goes with its bubble; left running, it would close the next one too early.
  mMessageLeft.reset();
}
