// One band of a season's places, with what it wins. It hangs from its right end.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;
struct SeasonConfiguration;
struct SeasonInfoConfiguration;
struct SeasonPrizeMetadata;

class SeasonInfoPrizeBar : public Component {
 public:
  // `rank` counts from 0, and `index` from the top. The layout's factors are parts of `whole`.
  void Setup(const SeasonConfiguration& layout, int leaderboardID, int rank, const Rect& whole, size_t index);

 private:
  void AddPicture(const SeasonPrizeMetadata& prize, const SeasonInfoConfiguration& layout, float x);

  Ref<TextSprite> Info;
  Ref<Sprite> PrizeBar, PrizeBadgeSprite;
  Ref<SceneObject> PrizeQuads, PrizeBadge;
  float BAR_HEIGHT_MULTIPLIER = 1, PRIZES_FAR_RIGHT_PADDING = 0;

  FIELDS(Component, Info, PrizeBar, PrizeBadgeSprite, PrizeQuads, PrizeBadge, BAR_HEIGHT_MULTIPLIER,
         PRIZES_FAR_RIGHT_PADDING)
};
