/*
 * Fades the stargazer's card: the deal through its own tint, portrait and name through the leader
 * graphic.
 */
#include "screens/spare/stargazer_container.h"

#include "engine/kit/sprite.h"
#include "screens/story/crew_leader_graphic.h"

COMPONENT(StargazerContainer)

void StargazerContainer::SetStargazerDealAlpha(float alpha) {
  StargazerDeal->Tint.A = alpha;
}

void StargazerContainer::SetAlpha(float stargazerAlpha) {
  Leader->SetAlpha(stargazerAlpha);
}
