// From the map into a race. What refuses a start does so silently: the pane has told the reason.
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/base/easing.h"
#include "engine/draw/camera.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "handover/garage.h"
#include "handover/race.h"
#include "online/asset_background_downloader.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pane/event_pane.h"
#include "screens/map/pins/map_pin_selected.h"
#include "screens/story/crew_progression_setup.h"
#include "ui/input/input_owner.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/fuel_nav_bar_ui.h"

using Map = CareerModeMapScreen;

// The reason is filled in by the check but not used here. A feature race wants exactly the
// feature's car and does not look at the tier.
static bool MayEnter(const RaceEventData& event) {
  std::string reason;
  if (!Player().PlayerPhysicsSetup || !event.DoesMeetRestrictions(*Player().PlayerPhysicsSetup, reason))
    return false;
  if (event.IsFeatureCarEvent()) {
    FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
    return feature && feature->PlayerCanRace() && Player().CurrentlySelectedCarDBKey() == feature->Car;
  }
  // Regulation races and daily battles take a car of another tier; the rest do not. A tier 3 car
  // may enter a daily battle of tier 2, but not its ladder.
  return event.IsRegulationRace() || event.IsDailyBattle() ||
         Player().GetCurrentCar()->GetBaseCarTier() == event.Tier;
}

void Map::OnEventStart(const RaceEventData* event) {
  if (event) event->IsOnlineEvent() ? StartOnlineEvent(*event) : OnConfirmedEventStart(*event);
}

void Map::OnConfirmedEventStart(const RaceEventData& event) {
  // Both tests stand before the fuel is spent, so a refused start costs nothing, and a second
  // press during the dive does not pay again.
  if (mGoToRaceAnimating || !MayEnter(event)) return;
  if (!FuelManager::Instance().SpendFuel(CurrencyDatabase::FuelCostForEvent(&event)))
    return VexaScreenManager::Instance()->SwapScreen(ScreenID::GetMoreFuel);
  AssetBackgroundDownloader::Instance().Pause();
  CleanDownManager::Instance()->OnConfirmedEventStart();
  BubbleManager::Instance()->DismissMessages();  // what they point at leaves
  mGoToRaceAnimating = true;
  TakeInput(this, InputOwner::Nobody);
  StopUserInput->SetActive(true);
  // Camera and pane positions are kept because ShowGoToRace works out each frame from these
  // starting points and the share, not from the frame before.
  mDiveFrom = GUIPerspectiveCamera->Owner()->Position();
  mPaneFrom = mEventPane->Owner()->LocalPosition();
  RaceEventInfo::Instance().PopulateFromRaceEvent(event);
  RaceEventInfo::Instance().PromisedMultiplier = RaceEventQuery::GetRewardMultiplier(event);
}

void Map::OnAutoCompletePress(const RaceEventData& event) {
  OnConfirmedEventStart(event);
  if (!mGoToRaceAnimating) return;
  RaceResultsData won{.IsWinner = true};
  won.RaceTime = 10;
  Player().RaceCompleted(won);
}

void Map::FitUpgradesNow() {
  // Set before the swap, so that the tuning screen finds its starting place when it opens.
  Handover::Garage.StartScreenOn = eUpgradeType::BODY;
  VexaScreenManager::Instance()->SwapScreen(ScreenID::Tuning);
}

// The frame that carries the timer past the duration shows the full share and finishes; later
// frames stop at the first test, so the finish comes once. With a duration of 1 and steps of 0.4,
// the shares are 0.4, 0.8 and 1.
void Map::HandleGoToRaceAnimation() {
  constexpr float kDuration = FuelNavBarUI::SpendAnimationTime;
  if (mGoToRaceAnimationTimer > kDuration) return;
  mGoToRaceAnimationTimer += Time::Delta();
  ShowGoToRace(Clamp01(mGoToRaceAnimationTimer / kDuration));
  if (mGoToRaceAnimationTimer > kDuration) GoToRaceAnimationFinished();
}

// While the fuel drops out of the gauge, the pane leaves and the view dives at the chosen pin, into the dark.
void Map::ShowGoToRace(float share) {
  // The pane moves between shares 0.05 and 0.35, slowly at first: at 0.2 half of that time is
  // over, but the cubic easing has covered only an eighth of the way.
  const float away = Easing::CubicIn(InverseLerp(0.05f, 0.35f, share));
  mEventPane->Owner()->SetLocalPosition(mPaneFrom + Vector3(away * (mEventPane->PaneWidth() + 0.3f), 0, 0));
  BottomOffset->SetLocalPosition(BottomOffset->LocalPosition().x, -away, 0);
  const Ref chosen = mPinSelected->CurrentPin();
  const float others = 1 - InverseLerp(0, 0.25f, share);
  // The pins are faded together first, and the chosen one gets its own alpha afterwards. The other
  // order would let it go at 0.25 with the rest, instead of between 0.6 and 0.8.
  SetAlphaOfPins(others);
  if (chosen && chosen->Spot()) {
    const float alpha = 1 - InverseLerp(0.6f, 0.8f, share);
    chosen->SetAlpha(alpha);
    mPinSelected->SetForceAlpha(alpha);
    SceneObject* camera = GUIPerspectiveCamera->Owner();
    const Vector3 spot = chosen->Spot()->Position();
    const Vector2 across =
        Lerp(Vector2(mDiveFrom), Vector2(spot), Easing::SineInOut(InverseLerp(0, 0.85f, share)));
    // The depth is eased and then multiplied by the share once more, so the view first slides
    // across and closes in late. At share 0.5 it has gone a quarter of the depth; it ends 1.6 in
    // front of the pin.
    camera->SetPosition({across, Lerp(mDiveFrom.z, spot.z - 1.6f, Easing::SineInOut(share) * share)});
  }
  StopUserInput->GetBelow<Sprite>()->Tint.A = InverseLerp(0.78f, 0.98f, share);
}

void Map::GoToRaceAnimationFinished() {
  // When a story screen has been set up, the race is not asked for here.
  const bool tellsStory = CrewProgressionSetup::PreRaceSetupCrewProgressionScreen();
  CommonUI::Instance()->HideAll();
  if (!tellsStory) Handover::RaceWanted();
}
