/*
 * Builds a texture's name from a card's metal or prize and loads it. Faces for cash, gold and the
 * RP boost vary with the league, others with the amount or the kind of consumable.
 */
#include "screens/prizes/cards/card_pictures.h"

#include "engine/base/text.h"
#include "profile/records/derevadurad_prize.h"

static std::string FaceName(const DerevaduradPrize& prize, int league) {
  constexpr float kWholeTank = 10;
  switch (prize.type) {
    case Reward::Fuel:
      // 10 pips or more get the station; 9 still get the plain picture.
      return prize.amount >= kWholeTank ? "fuel_station" : "fuel";
    case Reward::Cash:
      return Format("cash{0}", league);
    case Reward::Gold:
      return Format("coins{0}", league);
    case Reward::CarPart:
      return "car1";
    case Reward::Consumable:
      return Format("team{0}", static_cast<int>(prize.consumablesType));
    case Reward::FreeUpgrade:
      return Format("upgrade{0}", prize.amount);
    case Reward::RPBoost:
      return Format("rp{0}", league);
  }
  return "";
}

Asset<Texture> CardPictures::Back(int league) {
  static constexpr const char* kMetals[] = {"bronze", "silver", "gold"};
  // The cast turns a negative league into a huge number, so the one comparison below rejects -1 as
  // well as 3.
  const auto place = static_cast<size_t>(league);
  return place < std::size(kMetals) ? Texture::Load(Format("Derevadurad/card_{0}", kMetals[place])) : nullptr;
}

Asset<Texture> CardPictures::MysteryBack() {
  return Texture::Load("Derevadurad/mystery_card_flipped");
}

Asset<Texture> CardPictures::Face(const DerevaduradPrize& prize, int league) {
  return Texture::Load("Derevadurad/" + FaceName(prize, league));
}
