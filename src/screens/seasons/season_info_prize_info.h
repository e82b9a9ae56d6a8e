// The amount of a season's prize, beside the sign of its currency.
#pragma once

#include "engine/object/component.h"
#include "online/seasons/season_prize_metadata.h"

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
