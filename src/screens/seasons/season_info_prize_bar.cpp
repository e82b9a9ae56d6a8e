/*
 * Lays out one bar of a season's prizes: the bar itself, its medal, the label and a picture for
 * each prize that has a place. Setup turns the layout's factors into sizes within the given
 * rectangle and measures everything from the right end, where x is 0, towards negative values.
 * AddPicture takes its size from the bar, so the bar must be sized first. Pictures of cars come
 * later, through a callback. Setup adds objects and removes none, so call it once for each bar.
 */
#include "screens/seasons/season_info_prize_bar.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_server_database.h"
#include "screens/seasons/season_info_prize_info.h"
#include "screens/seasons/season_parts.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"

COMPONENT(SeasonInfoPrizeBar)

using Type = SeasonPrizeMetadata::ePrizeType;

static std::string LabelOf(int leaderboardID, int rank) {
  const std::vector<int> bands = SeasonServerDatabase::GetPrizeBands(leaderboardID);
  const auto band = std::ranges::find_if(bands, [=](int last) { return last >= rank - 1; });
  // The last band, or none found, means the runners-up. With bands 1, 10 and 100, rank 11 looks
  // for 10 or more and finds the second band, so it gets a number; rank 12 finds the third and is
  // a runner-up.
  if (band >= bands.end() - 1) return LocalisationManager::Translate("TEXT_RUNNERS_UP");
  return LocalisationManager::Format("TEXT_SEASONPRIZE_TOP_X",
                                     NumberFormat::Thousands(SeasonServerDatabase::PlacesIn(rank)));
}

void SeasonInfoPrizeBar::Setup(const SeasonConfiguration& season, int leaderboardID, int rank,
                               const Rect& whole, size_t index) {
  const SeasonInfoConfiguration& layout = season.SeasonInfo;
  const float right = whole.X + whole.Width, left = whole.X + whole.Width * layout.PrizeBarsLeftFactor;
  const float top = whole.Y + whole.Height * (1 - layout.PrizeBarsTopFactor);
  const float height = whole.Height * layout.PrizeBarsHeightFactor, size = height / 5 * BAR_HEIGHT_MULTIPLIER;
  // Each bar is shortened by its own delta. In a rectangle 10 wide, with a left factor of 0.2, a
  // width factor of 0.5 and a delta of 0.4, that is 8 - 2 = 6. The index must lie within
  // PrizeBarEndDeltas.
  const float width =
      right - left - whole.Width * layout.PrizeBarsWidthFactor * layout.PrizeBarEndDeltas[index];
  Owner()->SetLocalPosition(right - 0.021f * whole.Width, top - height * static_cast<float>(index) / 3,
                            -0.5f);
  PrizeBar->SetSize(width, size);
  SeasonParts::SetHue(*PrizeBar, season.SharedInfo.ForegroundHue);
  // The fourth bar and all after it share Medal3.
  PrizeBadgeSprite->Picture = Texture::Load(Format("Seasons/Medal{0}", std::min<size_t>(index, 3)));
  PrizeBadgeSprite->SetSize(size, size);
  PrizeBadge->SetLocalPosition(0.25f * size - width, 0, -0.1f);
  Info->Text = LabelOf(leaderboardID, rank);

  // From the right, and as many as the layout has places for.
  const auto prizes = SeasonServerDatabase::GetPrizesInLeaderboardForBand(leaderboardID, rank);
  // The smaller of the two counts, so that k stays within both lists.
  const size_t places = std::min(layout.ImagePlacementDeltas.size(), layout.PrizeInfoPlacementDeltas.size());
  const size_t shown = std::min(prizes.size(), places);
  // One bar height is kept free at the left: with 8 units of room and a size of 1 it is -7.
  const float leftmost = size - (right - left);
  for (size_t k = 0; k < shown; ++k) {
    // Walks backwards through the prizes that are shown. Of three, k = 0 takes the last prize, the
    // last image delta and the first info delta. The two lists also count in opposite directions:
    // an image delta of 0 means far left, an info delta of 0 the right end.
    const SeasonPrizeMetadata& prize =
        *SeasonPrizeDatabase::Instance().GetPrizeMetadata({prizes[shown - 1 - k].prize_id, leaderboardID});
    AddPicture(prize, layout,
               glm::mix(leftmost, -PRIZES_FAR_RIGHT_PADDING,
                        layout.ImagePlacementDeltas.rbegin()[static_cast<long>(k)]));
    if (prize.Type == Type::Car) continue;
    const Ref label = BuildTemplate("SeasonInfoScreen/PrizeImageInfo", Owner());
    label->Get<SeasonInfoPrizeInfo>()->Setup(prize.Type, prize.Data);
    label->SetLocalPosition(leftmost * layout.PrizeInfoPlacementDeltas[k], 0, -0.3f);
  }
}

void SeasonInfoPrizeBar::AddPicture(const SeasonPrizeMetadata& prize, const SeasonInfoConfiguration& layout,
                                    float x) {
  const Ref<Sprite> sprite = (new SceneObject("Prize", PrizeQuads))->Add<Sprite>();
  sprite->Owner()->SetLayerOfAll("GUI");
  sprite->Anchor = AnchorPoint::MiddleLeft;
  sprite->Owner()->SetLocalPosition(x, 0, 0);
  const float size = PrizeBar->Height();
  if (prize.Type != Type::Car) {
    const bool isGold = prize.Type == Type::Gold, isCash = prize.Type == Type::Cash;
    // The layouts that the server hands out have these two names the wrong way round.
    const float side = size * (isGold ? layout.PrizeBarCashScale : isCash ? layout.PrizeBarGoldScale : 1);
    sprite->Picture = Texture::Load(isGold ? "Shop/Gold1" : isCash ? "Shop/Cash1" : "Seasons/Plate");
    // Keeps the sprite's proportions: one twice as wide as high, with a side of 1, becomes 1 by
    // 0.5.
    return sprite->SetSize(side, side * sprite->Height() / sprite->Width());
  }
  sprite->SetSize(size * layout.PrizeBarCarScaleMultiplier, size * layout.PrizeBarCarScaleMultiplier / 2);
  sprite->Owner()->SetLocalPosition(x + layout.PrizeBarCarOffsetX, layout.PrizeBarCarOffsetY, 0);
  // Invisible until its picture arrives, and for good if none does.
  sprite->Tint.A = 0;
  SeasonParts::RequestCarPicture(prize.Data, 256, prize.AwardedCarIsPro,
                                 {this, [sprite](Asset<Texture> picture) {
                                    // The sprite may be gone by the time the answer comes.
                                    if (!sprite || !picture) return;
                                    sprite->Picture = picture;
                                    sprite->Tint.A = 1;
                                  }});
}
