/*
 * Fills a row of prizes and plays the clip that belongs to its state. Setup goes first, because it
 * stores the state that the Anim_ methods use to pick a clip. While a clip runs it moves the bar's
 * alpha and the text colour, which OnChanged passes on to the sprites and the text. The number and
 * the divider beside a row are components of their own.
 */
#include "screens/spare/prize_entry.h"

#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/spare/prize_cards.h"
#include "visuals/flares/full_screen_flash.h"

COMPONENT(PrizeEntry)
COMPONENT(PrizeCount)
COMPONENT(PrizeDivider)

using SceneObjectHelper::SetLocalX;

// By eState.
static constexpr const char* kClips[] = {"RespectRankingScreen_Prize_Won", "RespectRankingScreen_Prize_ToWin",
                                         "RespectRankingScreen_Prize_Win", "RespectRankingScreen_Prize_Lose",
                                         ""};

void PrizeEntry::Setup(eState state, int cash, int cards) {
  mState = state;
  TextPrizeRevealed->Text = CurrencyUtils::GetCashString(cash, true);
  // A lost prize leaves the main text empty, while the revealed text still holds the amount.
  MainText->Text = state == eState::LosePrize ? "" : TextPrizeRevealed->Text;
  // The cards need the state before the count, since their state can turn the count into 0.
  Cards->SetState(state);
  Cards->SetNumCards(state == eState::Inactive ? 0 : cards);
  LayOut();
}

void PrizeEntry::LayOut() {
  // The ends lie half the width to each side of the middle: -0.8 and 0.8 for a width of 1.6.
  for (Sprite* end : {LeftSpriteOn, LeftSpriteOff}) SetLocalX(end->Owner(), -Width / 2);
  for (Sprite* end : {RightSpriteOn, RightSpriteOff}) SetLocalX(end->Owner(), Width / 2);
  for (Sprite* middle : {MidSpriteOn, MidSpriteOff}) middle->SetWidth(Width);
  SetLocalX(CardNode, Width / 2);
}

void PrizeEntry::OnChanged() {
  TextPrizeRevealed->Tint = PrizeTextColor;
  // Only the alpha is written, so a colour from SetRGBTint survives the clips, just as SetRGBTint
  // keeps their alpha.
  for (Sprite* piece : {LeftSpriteOn, MidSpriteOn, RightSpriteOn}) piece->Tint.A = BarOnAlpha;
}

void PrizeEntry::SetRGBTint(Colour colour) {
  for (Sprite* piece : {LeftSpriteOn, MidSpriteOn, RightSpriteOn})
    piece->Tint = colour.WithAlpha(piece->Tint.A);
}

void PrizeEntry::SetRGBGlowTint(Colour colour) {
  GlowSprite->Tint = colour.WithAlpha(GlowSprite->Tint.A);
}

std::string PrizeEntry::GetAnimation() const {
  return kClips[static_cast<size_t>(mState)];
}

void PrizeEntry::Anim_Initialize() {
  Cards->Anim_Initialize();
  // An inactive row has no clip of its own, so it takes its resting look from the first frame of
  // ToWin.
  const eState look = mState == eState::Inactive ? eState::ToWin : mState;
  AnimationUtils::PlayFirstFrame(Get<Animation>(), kClips[static_cast<size_t>(look)]);
}

void PrizeEntry::Anim_Play() {
  // The cards are not started here but by Anim_Cards, which is registered as a method so that a
  // clip can call it.
  if (mState != eState::Inactive) AnimationUtils::PlayAnim(Get<Animation>(), GetAnimation());
}

void PrizeEntry::Anim_Finish() {
  if (mState == eState::Inactive) return;
  // Jumping to the end has to finish the cards too, as their own clip runs separately.
  Cards->Anim_Finish();
  AnimationUtils::PlayLastFrame(Get<Animation>(), GetAnimation());
}

void PrizeEntry::Anim_Cards() {
  Cards->Anim_Play();
}

void PrizeEntry::Anim_FullScreenFlash() {
  if (flash) flash->StartFlashAnimation();
}

// ---- What stands beside it

void PrizeCount::SetText(const std::string& text) {
  CountText->Text = text;
}

void PrizeCount::SetWon(bool won) {
  SpriteWon->SetShown(won);
  SpriteInactive->SetShown(!won);
}

void PrizeCount::SetFlareColor(Colour colour) {
  SpriteFlare->Tint = colour;
}

void PrizeCount::OnChanged() {
  // The lit bar is a share of the dark one: 0.5 of a width of 2 gives 1.
  SpriteBackground->SetWidth(LitBarWidth * SpriteBackgroundDark->Width());
  CountText->Tint = TextColor;
}

void PrizeDivider::OnStart() {
  DividerLeft->SetWidth(Width / 2);
  // The negative width mirrors the right half, so the line fades towards both ends.
  DividerRight->SetSize(-Width / 2, DividerLeft->Height());
}
