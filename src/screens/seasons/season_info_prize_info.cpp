/*
 * Fills in one prize's amount and its currency sign: data that doesn't parse as a number leaves
 * the text untouched, and the sign is on only for gold or cash.
 */
#include "screens/seasons/season_info_prize_info.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/number_format.h"

COMPONENT(SeasonInfoPrizeInfo)

void SeasonInfoPrizeInfo::Setup(SeasonPrizeMetadata::ePrizeType type, const std::string& data) {
  using enum SeasonPrizeMetadata::ePrizeType;
  if (const std::optional amount = ParseInt(data)) IconText->Text = NumberFormat::Thousands(*amount);
  Icon->Owner()->SetActive(type == Gold || type == Cash);
  Icon->Picture = Texture::Load(type == Gold ? "Icons/Gold" : "Icons/Cash");
}
