// The amount of a season's prize, beside the sign of its currency.
#pragma once

#include "data/season_prize_metadata.h"
#include "engine/object/component.h"

class Sprite;
class TextSprite;

class SeasonInfoPrizeInfo : public Component {
 public:
  void Setup(SeasonPrizeMetadata::ePrizeType type, const std::string& data);

 private:
  Ref<Sprite> Icon;
  Ref<TextSprite> IconText;

  FIELDS(Component, Icon, IconText)
};
