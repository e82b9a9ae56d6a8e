/*
 * Draws a map pin for a race event and keeps it up to date. Setup stores the event, resets the
 * marks of an earlier use, then fills the pictures, bar and offer sticker from it; the group form
 * runs the same path with its first event. A feature car's icon arrives later through a routine.
 * With a map, the frame update greys the pin once the feature has expired.
 */
#include "screens/map/pins/event_pin.h"

#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/sprite.h"
#include "profile/player_profile.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pins/pin_pictures.h"

COMPONENT(EventPin)

namespace {

// The share of the bar that is filled. With one of three daily battles still available it is (3 -
// 1) / 3, about 0.67; for other events it is the completed part of the parent's events.
float ShareComplete(const RaceEventData& event) {
  constexpr float kDailyBattles = 3;
  if (event.IsDailyBattle())
    return (kDailyBattles - static_cast<float>(Player().NumDailyBattleEventsAvailable())) / kDailyBattles;
  // The lower bound of 1 avoids a division by zero when the parent has no events.
  return static_cast<float>(RaceEventQuery::NumEventsComplete(*event.Parent())) /
         static_cast<float>(std::max(event.Parent()->NumOfEvents(), 1));
}

bool HasOffer(const RaceEventData& event) {
  using Type = SpecialOffer::OfferType;
  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  if (!offer) return false;
  // A regulation bonus marks regulation races alone; the two daily battle offers mark daily
  // battles, and other offers mark nothing.
  if (offer->Type == Type::RegRaceBonus) return event.IsRegulationRace();
  return event.IsDailyBattle() &&
         (offer->Type == Type::DailyBattleBonus || offer->Type == Type::DailyBattleGold);
}

}  // namespace

void EventPin::Setup(const RaceEventData& event, bool passive, CareerModeMapScreen* map) {
  SetupCommon(passive);
  mMap = map;
  // Only the address is kept, so the event must outlive its use by the pin. ShowPictures reads it,
  // so it has to be set before that call.
  mEvent = &event;
  mGroup = nullptr;
  mIsCompleted = false;
  ShowPictures();
  Bar->Setup(event, !event.IsRegulationRace() && !event.IsChallenge() && !event.IsOnlineEvent());
  Bar->UpdateBar(ShareComplete(event));
  SpecialOfferSticker->SetActive(HasOffer(event));
}

void EventPin::Setup(const RaceEventGroup& group) {
  // Without a map, so OnFrame does nothing for a group. The call also clears mGroup and fills the
  // bar for the first event, which is why both are set after it. An empty group makes at() throw.
  Setup(group.RaceEvents.at(0));
  mGroup = &group;
  Bar->UpdateBar(0);
}

void EventPin::ShowPictures() {
  constexpr float kScale = 0.5f, kBossScale = 0.62f;
  PinPictures::ShowBackground(*EventSprite, *mEvent, kScale);
  PinPictures::ShowEmblem(*OverlaySprite, *mEvent, kScale);
  PinPictures::ShowBoss(*BossSprite, *mEvent, kBossScale);
  for (Sprite* sprite : {OverlaySprite.Get(), BossSprite.Get()})
    sprite->Owner()->SetLocalPosition(0, mEvent->Parent()->GetOverlayOffset().y, -0.01f);
  // Undoes what SetupCompleted and SetAlpha may have left on a pin that is set up again.
  CrossSprite->SetShown(false);
  SetGrey(false);
  SetAlpha(1);
  if (mEvent->IsFeatureCarEvent()) StartRoutine(WaitForFeatureCarPinTexture(), "FeatureCar");
}

Routine EventPin::WaitForFeatureCarPinTexture() {
  co_await Until{[] { return static_cast<bool>(CareerModeMapScreen::FeatureCarPinTexture); }};
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // Both are tested after the wait, since the feature may have gone or the pin been given another
  // event meanwhile.
  if (!feature || !mEvent->IsFeatureCarEvent()) co_return;
  // ShowEmblem hides the sprite when the event has no emblem texture, so it must be shown again
  // here.
  OverlaySprite->SetShown(true);
  OverlaySprite->Show(CareerModeMapScreen::FeatureCarPinTexture, feature->EventPinIconScale);
  OverlaySprite->Owner()->SetLocalPosition(0, feature->EventPinIconOffset, -0.01f);
}

void EventPin::SetupCompleted(bool showCross) {
  mIsCompleted = true;
  if (showCross) CrossSprite->SetShown(true);
  SetGrey(true);
  Bar->Disable();
}

void EventPin::SetGrey(bool grey) {
  for (Sprite* sprite : {EventSprite.Get(), OverlaySprite.Get(), BossSprite.Get()}) {
    sprite->OwnMaterial()->SetFloat("_Greyness", grey ? 1 : 0);
    sprite->OwnMaterial()->SetFloat("_Fade", grey ? 0.6f : 1);
  }
}

void EventPin::SetAlpha(float alpha) {
  for (const Ref<Sprite>& sprite : {EventSprite, OverlaySprite, BossSprite, CrossSprite, GlowSprite})
    sprite->Tint.A = alpha;
  Bar->SetAlpha(alpha);
}

void EventPin::Cleanup() {
  // Without a map OnFrame returns at once, so the pin no longer calls it.
  mMap = nullptr;
}

void EventPin::PlayButtonSound() {
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  AudioManager::PlaySound(AudioEvent::Frontend_EventPinGlow);
}

void EventPin::OnFrame() {
  // The map is tested before the event: mEvent is null until Setup, which is also what gives the
  // pin its map.
  if (mIsCompleted || !mMap || !mEvent->IsFeatureCarEvent()) return;
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || !feature->FeatureExpired()) return;
  mMap->PickSelectedPin();
  // Sets mIsCompleted, so the map is asked to choose again only once.
  SetupCompleted(false);
}
