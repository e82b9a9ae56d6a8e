#include "screens/seasons/season_info_prize_info.h"

#include <charconv>

#include "core/text/number_format.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(SeasonInfoPrizeInfo)

void SeasonInfoPrizeInfo::Setup(SeasonPrizeMetadata::ePrizeType type, const std::string& data) {
  using enum SeasonPrizeMetadata::ePrizeType;
  int amount = 0;
  const auto [end, error] = std::from_chars(data.data(), data.data() + data.size(), amount);
  if (error == std::errc() && end == data.data() + data.size())
    IconText->Text = NumberFormat::Thousands(amount);
  Icon->Owner()->SetActive(type == Gold || type == Cash);
  Icon->Picture = Texture::Load(type == Gold ? "Icons/Gold" : "Icons/Cash");
}
