/*
 * Shows the cash and cards that a streak has banked, and counts the cash down to nothing. Setup
 * comes first, since the later calls use its total and countdown length. StartCountdown sets a
 * flag that OnFrame acts on: while it is set the figure falls and the glow brightens, and
 * afterwards the glow fades.
 */
#include "screens/spare/bank_sequence.h"

#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "screens/spare/prize_cards.h"
#include "texts/localisation_manager.h"

COMPONENT(BankSequence)

void BankSequence::Setup(int cashTotal, int cards, bool streakComplete) {
  mCashTotal = cashTotal;
  mIsCountingDown = false;
  // The time grows with the number of digits: 1000 gives log10 = 3, plus 1, so four times the time
  // per digit. The test keeps zero and negative totals out of the logarithm.
  mCountdownLength = cashTotal > 0 ? (std::log10(static_cast<float>(cashTotal)) + 1) *
                                         CurrencyUtils::TimePerDigitOfValueAnimation
                                   : 0;
  // The state goes first, because SetNumCards shows no cards while the state is WonAlready.
  PrizeCards->SetState(PrizeEntry::eState::Winning);
  PrizeCards->SetNumCards(cards);
  // Measured once with the full total, so the text stays put while its figure shrinks.
  SceneObjectHelper::SetLocalX(BankedTotalText->Owner(),
                               -BankedTotalText->WidthOf(CurrencyUtils::GetCashString(cashTotal, false)) / 2);
  BankedText->Text = LocalisationManager::Translate(streakComplete ? "TEXT_MULTIPLAYER_STREAK_COMPLETED"
                                                                   : "TEXT_MULTIPLAYER_STREAK_BANKED");
}

void BankSequence::ShowEverything(bool show) {
  for (UiPiece* piece :
       std::initializer_list<UiPiece*>{BankedText, BankedTotalText, FullScreenFadeQuad, CashGlow, BankedGlow})
    piece->SetEnabled(show);
  // Otherwise the next frame would write a counted-down figure over the full total.
  mIsCountingDown = false;
  SetCashText(mCashTotal);
  PrizeCards->Anim_Initialize();
  PrizeCards->Owner()->SetActive(show);
}

void BankSequence::SetCashText(int cash) {
  BankedTotalText->Text = CurrencyUtils::GetCashString(cash, false);
}

void BankSequence::StartCountdown() {
  mIsCountingDown = true;
  mTimeLeft = mCountdownLength;
}

void BankSequence::RevealBankedCards() {
  PrizeCards->Anim_Play();
}

void BankSequence::OnFrame() {
  if (mIsCountingDown) CountDown();
  FadeCashGlow();
}

void BankSequence::CountDown() {
  mTimeLeft -= Time::Delta();
  mIsCountingDown = mTimeLeft > 0;
  // Once time has run out the share is 0 without a division, which also covers a countdown length
  // of 0.
  const float share = mIsCountingDown ? mTimeLeft / mCountdownLength : 0;
  // Rounding up keeps a positive total above zero until the end: a quarter of 50 is 12.5 and shows
  // as 13.
  SetCashText(static_cast<int>(std::ceil(share * static_cast<float>(mCashTotal))));
}

void BankSequence::FadeCashGlow() {
  float& alpha = CashGlow->Tint.A;
  alpha = Clamp01(alpha + (mIsCountingDown ? Time::Delta() : -Time::Delta()));
  // The object stays active after the countdown until its alpha has sunk to 0, or the fade would
  // be cut off.
  CashGlow->Owner()->SetActive(mIsCountingDown || alpha > 0);
}

void BankSequence::OnChanged() {
  if (BankedText) BankedText->Tint = BankedTextColor;
  if (BankedTotalText) BankedTotalText->Tint = BankedTotalTextColor;
}
