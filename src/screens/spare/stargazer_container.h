// The card of the stargazer.
// Would be used by a script of the story, through the template of her card.
#pragma once

#include "engine/object/component.h"
#include "screens/spare/nitro_container.h"

class StargazerContainer : public Component {
 public:
  void SetStargazerDealAlpha(float alpha);
  void SetAlpha(float stargazerAlpha);

 private:
  Ref<Sprite> StargazerDeal;
  Ref<CrewLeaderGraphic> Leader;

  FIELDS(Component, StargazerDeal, Leader)
};
