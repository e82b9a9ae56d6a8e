/*
 * Shows as many card sprites as there are cards and plays the clip that suits the state. The state
 * decides whether a count is accepted, so SetState comes before SetNumCards, and without cards no
 * clip is touched.
 */
#include "screens/spare/prize_cards.h"

#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "screens/prizes/cards/card_pictures.h"

COMPONENT(PrizeCards)

using eState = PrizeEntry::eState;

void PrizeCards::SetState(eState state) {
  mState = state;
  // The count is lost here, so a later change of state needs SetNumCards again.
  if (state == eState::WonAlready) SetNumCards(0);
}

void PrizeCards::SetNumCards(int count) {
  mCards = mState == eState::WonAlready ? 0 : count;
  int place = 0;
  // With 2 cards, places 0 and 1 are shown and the third is hidden.
  for (Sprite* card : CardSprites) card->SetShown(place++ < mCards);
}

void PrizeCards::SetLeague(int league) {
  for (Sprite* card : CardSprites) card->Picture = CardPictures::Back(league);
}

std::string PrizeCards::GetAnimationName() const {
  return mState == eState::ToWin ? "RespectRankingScreen_CardToWin" : "RespectRankingScreen_WinCard";
}

void PrizeCards::OnChanged() {
  const Colour colours[] = {Card1VertexColor, Card2VertexColor, Card3VertexColor};
  // Stops at the shorter of the two lists, so fewer sprites than colours will do.
  for (size_t i = 0; i < CardSprites.size() && i < std::size(colours); ++i) CardSprites[i]->Tint = colours[i];
}

void PrizeCards::Anim_Initialize() {
  if (mCards > 0) AnimationUtils::PlayFirstFrame(Get<Animation>(), GetAnimationName());
}

void PrizeCards::Anim_Play() {
  if (mCards > 0) AnimationUtils::PlayAnim(Get<Animation>(), GetAnimationName());
}

void PrizeCards::Anim_Finish() {
  if (mCards > 0) AnimationUtils::PlayLastFrame(Get<Animation>(), GetAnimationName());
}
