/*
 * Dresses a pin for one of the services in CustomType. Setup finds the type's picture and label in
 * kLooks, fills the sprite and the name bar, and leaves the mechanic's extras to ShowMechanic. A
 * pin can be set up again for another type, since Setup resets the sprite, bar, sticker and alpha.
 */
#include "widgets/pins/custom_pin.h"

#include "audio/audio_manager.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"

COMPONENT(CustomPin)

namespace {

using Type = CustomPin::CustomType;

struct Look {
  Type Of;
  const char *Label, *Picture;
};
constexpr Look kLooks[] = {
    {Type::Mechanic, "TEXT_PIN_MECHANIC", "circle_pin_mechanic"},
    {Type::MechanicUnlit, "TEXT_PIN_MECHANIC", "circle_pin_mechanic_unlit"},
    {Type::FeatureCar, "TEXT_EVENTTYPE_FEATURE_CAR", "feature_car_disabled"},
    {Type::PrizeList, "TEXT_MULTIPLAYER_PRIZELIST", "HighResPins/Multiplayer/circle_pin_prizes"},
    {Type::RematchList, "TEXT_MULTIPLAYER_REMATCHLIST", "HighResPins/Multiplayer/circle_pin_prizes"},
    {Type::Consumables, "TEXT_MULTIPLAYER_CONSUMABLES", "HighResPins/Multiplayer/circle_pin_team"},
    {Type::Leaderboards, "TEXT_MULTIPLAYER_LEADERBOARDS", "HighResPins/Multiplayer/circle_pin_leaderboard"},
    {Type::SeasonInfo, "TEXT_MULTIPLAYER_SEASONINFO", "HighResPins/Multiplayer/circle_pin_season_info"},
    {Type::RPInfo, "TEXT_MULTIPLAYER_RP_INFO", "HighResPins/Multiplayer/circle_pin_rp_info"},
};

}  // namespace

void CustomPin::Setup(CustomType type, bool passive) {
  // This drops the callbacks, so they have to be added after Setup.
  SetupCommon(passive);
  mType = type;
  const Look* look = std::ranges::find(kLooks, type, &Look::Of);
  // QuickRace, ZaduVadOvuza and None have no row, and get a hidden sprite and an empty name.
  const bool hasLook = look != std::end(kLooks);
  CustomSprite->SetShown(hasLook);
  if (hasLook) CustomSprite->Show(Texture::Load(std::string("Career/") + look->Picture));
  NameBar->Setup(hasLook ? LocalisationManager::Translate(look->Label) : "");
  // Off before ShowMechanic, the only place that may turn it on.
  SpecialOfferSticker->SetActive(false);
  if (type == CustomType::Mechanic) ShowMechanic(passive);
  SetAlpha(1);
  // Comes last because it takes the text that the bar shows by now, which for a passive mechanic
  // is the count of races.
  Owner()->SetName("CustomPin-" + NameBar->Text->Text);
}

void CustomPin::ShowMechanic(bool passive) {
  const int races = Player().MechanicTuningRacesRemaining;
  const std::string remaining = LocalisationManager::Format("TEXT_PIN_RACES_REMAINING", races);
  // A passive pin shows just the count, and no offer.
  if (passive) return NameBar->Setup(remaining);
  // With 3 races left the bar alternates between name and count; with 0 it keeps the plain name
  // from Setup.
  if (races != 0) NameBar->Setup(LocalisationManager::Translate("TEXT_PIN_MECHANIC"), remaining);
  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  SpecialOfferSticker->SetActive(offer && offer->Type == SpecialOffer::OfferType::Mechanic);
}

void CustomPin::SetAlpha(float alpha) {
  CustomSprite->Tint.A = alpha;
  NameBar->SetAlpha(alpha);
}

void CustomPin::PlayButtonSound() {
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
}
