/*
 * Brings the player's two balances to the screen, with one set of functions serving both
 * currencies through the Currency struct. In each frame OnFrame picks the two targets, Reset hands
 * them to the counters, and Advance moves the numbers and fades the glow. A locked currency is
 * given its own last target again, which the counter takes as no change.
 */
#include "widgets/bars/cash_stats.h"

#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "economy/notification_manager.h"
#include "engine/app/screen.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "widgets/bars/nav_bar_animation_manager.h"
#include "widgets/texts/fit_text.h"

COMPONENT(CashStats)

void CashStats::OnCreate() {
  // Each currency gets its own formatter, texts, effects and room. OnFrame uses these references
  // unchecked, so they have to be set here first.
  mCash = {&CurrencyUtils::GetCashString, uiTxtCash, CashAnimText, CashAnim, CashGlow, 0.48f};
  mGold = {&CurrencyUtils::GetGoldString, uiTxtGold, GoldAnimText, GoldAnim, GoldGlow, 0.27f};
  NavBarAnimationManager::Instance()->Subscribe(Owner());
  // The lock writes the same two flags as CashLockedState and GoldLockedState, so whichever was
  // called last counts.
  NotificationManager::LockCounters.Add(
      {this, [this](bool locked) { mCanUpdateCash = mCanUpdateGold = !locked; }});
}

void CashStats::Show(bool show) {
  Owner()->SetActive(show);
  CashAnim->Owner()->SetActive(false);
  GoldAnim->Owner()->SetActive(false);
}

void CashStats::OnFrame() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  // Zero means no override, so an override can't show an amount of 0.
  const int lockedCash = mOverrideCash != 0 ? mOverrideCash : mCash.Count.Target();
  Reset(mCanUpdateCash ? player->GetCurrentCash() : lockedCash,
        mCanUpdateGold ? player->GetCurrentGold() : mGold.Count.Target());
  Advance(mCash);
  Advance(mGold);
}

void CashStats::Reset(int cash, int gold) {
  CountTo(mCash, cash, mOverrideCash != 0);
  CountTo(mGold, gold, false);
}

void CashStats::CountTo(Currency& currency, int target, bool jump) {
  // The change is 0 for the first target, so the opening balance neither glows nor drops. Going
  // from 500 to 300 gives -200, and "-" is put before the text for 200.
  const int change = currency.Count.CountTo(target, jump);
  if (change > 0) currency.Glows = true;
  if (change >= 0) return;
  currency.Spent->Text = "-" + currency.ToText(-change, false);
  currency.SpendEffect->Owner()->SetActive(true);
  AnimationUtils::PlayAnim(currency.SpendEffect);
}

void CashStats::Advance(Currency& currency) {
  // Advance is also true in the frame in which the count ends, so the exact final amount gets
  // written.
  if (currency.Count.Advance(Time::Delta())) ShowAmount(currency);
  if (!currency.Count.IsCounting()) currency.Glows = false;
  if (!currency.SpendEffect->IsPlaying()) currency.SpendEffect->Owner()->SetActive(false);

  float& glow = currency.Glow->Tint.A;
  // The step is the frame's time, so a full fade takes about a second. The sprite stays on until
  // the fade is through.
  glow = MoveTowards(glow, currency.Glows ? 1.0f : 0.0f, Time::Delta());
  currency.Glow->Owner()->SetActive(glow > 0);
}

// The coin beside it is its sign.
void CashStats::ShowAmount(Currency& currency) {
  constexpr int kNarrowScreen = 1000;
  constexpr float kTextSize = 0.125f;
  TextSprite& amount = *currency.Amount;
  FitText(amount, CurrencyUtils::FormatNumber(currency.Count.Shown(), Screen::Width() < kNarrowScreen),
          kTextSize, currency.Room);
}

Vector3 CashStats::getUITextCashCentre() const {
  return uiTxtCash->WorldBounds().Centre();
}

Vector3 CashStats::getUITextGoldCentre() const {
  return uiTxtGold->WorldBounds().Centre();
}

void CashStats::SetHeight(float height) {
  SceneObjectHelper::SetLocalY(Owner(), height);
}
