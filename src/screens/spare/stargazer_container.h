// More of what nitro_container.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/object/component.h"
#include "screens/story/crews/nitro_container.h"

// The stargazer with her deal.
class StargazerContainer : public Component {
 public:
  void SetStargazerDealAlpha(float alpha);
  void SetAlpha(float stargazerAlpha);

 private:
  Ref<Sprite> StargazerDeal;
  Ref<CrewLeaderGraphic> Leader;

  FIELDS(Component, StargazerDeal, Leader)
};
