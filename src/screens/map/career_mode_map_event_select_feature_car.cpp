// The pin of the feature car, which stands on every tier's panel.
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "profile/player_profile.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/feature_cup_pop_ups.h"
#include "ui/popups/bubble_manager.h"

// The old bubble goes first because it hangs on a pin of the panel being replaced. PlacePins calls
// this for unlocked tiers, so the same feature gets a new pin each time.
void CareerModeMapEventSelect::PopulateFeatureCarPin() {
  CloseTooltip();
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return;
  // This comes before the check for showing the event, so the tutorial also counts as seen when no
  // pin follows.
  if (feature->HaveCompletedUnlockEvent() && Player().IsCarOwned(feature->Car))
    feature->GetProfileData().SeenTutorial = true;
  if (!feature->ShowEventOnMap()) return;

  const Vector2 position = ConvertUIPinPosition({-0.83f, -0.42f});  // its name clears the objective
  BasePin* pin = nullptr;
  if (feature->PlayerCanRace() || feature->FeatureExpired()) {
    pin = CreateFeatureEventPin(*feature, position);
  } else {
    CreateCustomPin(CustomPin::CustomType::FeatureCar, position, 0, 1, 1);
    // CreateCustomPin returns nothing, so the pin is fetched from the end of the list. No other
    // custom pin may be added between the two lines.
    pin = mCustomPins.back();
    pin->AddCallback({this, &CareerModeMapEventSelect::OnFeatureCarPressed});
  }
  // There is no pin when the feature has no event to show. ClickedPin is set by the first press,
  // and from then on the tooltip stays away.
  if (!pin || feature->GetProfileData().ClickedPin) return;
  mFeatureCarPinTooltip = BubbleManager::Instance()->ShowMessage(
      "TEXT_FCAR_TOOLTIP_2", false, pin->Owner()->Position() + Vector3(0, 0.3f, -0.3f), true, 0.3f);
  mFeatureCarPinTooltip->GetParentTransform()->SetParent(pin->Owner());
}

BasePin* CareerModeMapEventSelect::CreateFeatureEventPin(FeatureCarConfig& feature, Vector2 position) {
  // The first query gives the event he can still race. If it is null, the forced one only supplies
  // a picture for the pin, and `next` stays null to mark that.
  const RaceEventData* next = RaceEventQuery::GetFeatureCarEvent(feature, false);
  const RaceEventData* event = next ? next : RaceEventQuery::GetFeatureCarEvent(feature, true);
  if (!event) return nullptr;
  EventPin* pin = mEventPins.emplace_back(PlacePin("Career/EventPin", position)->Get<EventPin>());
  pin->Owner()->SetName("EventPin-FeatureCar");
  pin->Setup(*event, false, MapScreen);
  const bool isOver = feature.FeatureExpired();
  // An expired feature passes false here, whether or not an event was left. One that is still
  // running but has no next event passes true.
  if (isOver || !next) pin->SetupCompleted(!isOver);
  if (isOver || next || FeatureCarController::FeatureBeside(feature, 1)) {
    pin->AddCallback({this, &CareerModeMapEventSelect::OnFeatureCarPressed});
    pin->AddCallback({pin, &EventPin::PlayButtonSound});
  }
  return pin;
}

void CareerModeMapEventSelect::CloseTooltip() {
  KillHint(mFeatureCarPinTooltip);
}

void CareerModeMapEventSelect::OnFeatureCarPressed() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return;
  if (!std::exchange(feature->GetProfileData().ClickedPin, true)) CloseTooltip();
  if (!FeatureCupPopUps::ShowOrAllowRace(*feature)) return;
  // Asked without forcing, so a feature with nothing left to race selects nothing, although its
  // pin could be pressed.
  if (const RaceEventData* event = RaceEventQuery::GetFeatureCarEvent(*feature, false))
    MapScreen->OnEventSelected(*event);
}
