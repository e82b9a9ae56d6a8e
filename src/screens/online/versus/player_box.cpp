/*
 * Fills one rival's half of the versus screen from his card and lights the icons of his hired
 * team. SetBoxProfile does the whole box and ends by telling the clean-down manager which of the
 * two cars is done. UpdateConsumables can also be called alone when only the team has changed. For
 * the local player, race name and rank points come from the profile and not from the card.
 */
#include "screens/online/versus/player_box.h"

#include <array>

#include "cars/car_database.h"
#include "economy/currency_utils.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_info.h"
#include "profile/player_profile.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/online/racers_name.h"
#include "texts/localisation_manager.h"
#include "widgets/panels/car_stats_elem.h"
#include "widgets/pictures/avatar_picture.h"

COMPONENT(PlayerBox)

void PlayerBox::SetBoxProfile(const std::shared_ptr<PlayerInfo>& card, Asset<Texture> carPicture,
                              bool localPlayer) {
  PlayerInfo& racer = *card;
  const CarInfo& car = *CarDatabase::Instance().GetCar(racer.CarDBKey);
  ShowName(*PlayerNameText, localPlayer ? Player().GetPlayerRaceName() : racer.DisplayName,
           PlayerNameText->CharacterSize);
  ShowName(*CarNameText, LocalisationManager::Translate(car.MediumName()), CarNameText->CharacterSize);
  Avatar->SetAvatarPictureToPreferredAvatar(card, localPlayer);
  // Tested before the move on the next line, which leaves carPicture empty.
  CarSnapshotSprite->SetShown(carPicture != nullptr);
  CarSnapshotSprite->Picture = std::move(carPicture);
  CarStatsElem->Set(racer.CarTier, racer.PPIndex);
  RpText->Text =
      CurrencyUtils::GetRankPointsString(localPlayer ? Player().GetPlayerRP() : racer.RankPoints, true);
  UpdateConsumables(racer, localPlayer);
  mHasBeenSetup = true;
  const Ref cleanDown = CleanDownManager::Instance();
  localPlayer ? cleanDown->OnMultiplayerVersusFirstCarRendered()
              : cleanDown->OnMultiplayerVersusSecondCarRendered();
}

// While the race team is being taught, the opponent seems to have nobody, or just one.
void PlayerBox::UpdateConsumables(PlayerInfo& racer, bool localPlayer) {
  constexpr Colour kDimmed{0.35f, 0.35f, 0.35f, 1};
  // Has to come before the table below, which copies the counts: a later refresh would not show in
  // the icons.
  if (localPlayer) racer.PopulateConsumablesSetup();
  const bool fakesOne = !localPlayer && MultiplayerUtils::FakeAComsumableActive;
  const bool fakesNone = !localPlayer && MultiplayerUtils::FakeNoComsumablesActive;
  const std::pair<eCarConsumables, int> hires[] = {{eCarConsumables::EngineTune, racer.ConsumableEngine},
                                                   {eCarConsumables::Nitrous, racer.ConsumableN2O},
                                                   {eCarConsumables::Tyre, racer.ConsumableTyre},
                                                   {eCarConsumables::PRAgent, racer.ConsumablePRAgent}};
  for (const auto& [member, count] : hires) {
    // A faked member outranks all else: he alone is lit, whatever the counts say. Otherwise one
    // hire is enough, unless the opponent is to seem without a team.
    const bool isLit = fakesOne ? member == MultiplayerUtils::FakeComsumable : count >= 1 && !fakesNone;
    IconOf(member).Tint = isLit ? Colours::White : kDimmed;
    IconOf(member).OwnMaterial()->SetFloat("_Greyness", isLit ? 0 : 0.8f);
  }
}

// The order of the array has to follow the values of eCarConsumables, which serve as index; a
// value beyond the four makes at() throw.
Sprite& PlayerBox::IconOf(eCarConsumables member) const {
  return *std::array{Consumable_Engine, Consumable_N2O, Consumable_Tyre, Consumable_PRAgent}.at(
      static_cast<size_t>(member));
}
