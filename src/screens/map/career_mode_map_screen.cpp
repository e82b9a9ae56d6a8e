/*
 * Runs the map on which the player picks a race: one panel for each car tier and one for online
 * races, side by side over a city borrowed from a cache. OnActivate attaches the city and builds
 * the pane and marker, which the panel set-up then needs. Panel changes go through
 * OnPanelSelected, which stores the panel, sets the scroll target and replaces the pins.
 * OnFixedStep moves the map towards that target and OnFrame draws the positions between steps.
 * While mGoToRaceAnimating is set, turning, resizing and rebuilding are held off. OnDeactivate
 * gives the city back in its resting pose.
 */
#include "screens/map/career_mode_map_screen.h"

#include "assets/asset_provider_client.h"
#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_physics_setup_creator.h"
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "economy/fuel_manager.h"
#include "engine/app/screen.h"
#include "engine/base/easing.h"
#include "engine/kit/button.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/time.h"
#include "guidance/objective_manager.h"
#include "handover/frontend.h"
#include "online/multiplayer_utils.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_pagination.h"
#include "screens/map/map_screen_cache.h"
#include "screens/map/map_title_graphic.h"
#include "screens/map/pane/event_pane.h"
#include "screens/map/pane/go_race_button.h"
#include "screens/map/pins/map_pin_selected.h"
#include "ui/attention.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/input/gesture_event_system.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(CareerModeMapScreen)

AT_START {
  // The live map is looked up at each question, so the answer is false once the screen is gone and
  // no pointer to it is kept.
  Ask::IsMapStartingRace.AnswerWith([] {
    const auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
    return map && map->GoToRaceAnimating();
  });
}

using Map = CareerModeMapScreen;
using SceneObjectHelper::To2DP;

namespace {

// At or past the end this gives exactly 1, so a late frame still lands on the target: 1.6 seconds
// into a duration of 1.5 counts as finished.
float EaseOutExpo(float time, float duration) {
  return time >= duration ? 1 : Easing::ExpoOut(time / duration);
}

void KillRespectBubble() {
  if (const Ref bonus = CommonUI::Instance()->GetRPBonusStats()) bonus->KillBubble();
  if (const Ref respect = CommonUI::Instance()->GetRPStats()) respect->KillRespectBubble();
}

}  // namespace

// ---- Coming and going

void Map::OnActivate(bool) {
  mScreenConditional.EvaluateAll();
  StreakManager::BeginAnew();
  StreakManager::SetCurrentLeague(0);
  AttachCity();
  // Must come before FitToScreen, which reads the pane's width, and after AttachCity, which loads
  // the map that the pane is built on.
  MakePaneAndMarker();
  FitToScreen();
  const Ref gestures = GestureEventSystem::Instance();
  gestures->Flick.Add(this, &Map::OnFlick);
  gestures->DragUpdate.Add(this, &Map::OnDragUpdate);
  gestures->DragComplete.Add(this, &Map::OnDragEnd);
  Screen::Resized.Add(this, &Map::OnResized);

  const int panel = OpensOnline() ? kOnlinePanel : EntryPanel();
  // Both positions start at the panel's own offset, the same one that OnPanelSelected sets as
  // target, so the map opens there without scrolling.
  mPositionBeforeStep = mTierPosition = To2DP(GetPanelPositionOffset(panel));
  OnPanelSelected(panel);
  SetupMesh();
  // Cleared only after the first panel is set up, so that entering the map isn't logged as a
  // switch of play mode.
  mIsEntering = false;
  StartRoutine(ListenToRaceOnceSeen());
  StartRoutine(EaseMapRoutine());
  StartRoutine(EasePinsRoutine());
}

// RACE! lies where the garage has its NEXT: the second click of two would start a race, and take its fuel.
Routine Map::ListenToRaceOnceSeen() {
  constexpr float kTimeToSee = 0.6f;
  co_await NextFrame();  // the first one may be long, and shows him the map at its end
  co_await Seconds(kTimeToSee);
  mEventPane->OnRacePressed.Add(this, &Map::OnEventStart);
  mEventPane->RaceButton->Control()->LetGo();  // a press that began before doesn't count, either
}

void Map::AttachCity() {
  MapScreenCache::Load();
  const Ref map = MapScreenCache::Map(), city = MapScreenCache::MapMeshContainer();
  map->SetParent(MapParent, false);
  map->SetActive(true);
  city->SetActive(true);
  // An empty object that remembers where the city rests while EaseMapRoutine moves the real one.
  // Pins are fixed against it, and OnDeactivate restores the city from it.
  mRestingMap = new SceneObject("mProxyTargetMapTransform", map);
  mRestingMap->SetLocalPosition(city->LocalPosition());
  mRestingMap->SetLocalRotation(city->LocalRotation());
}

void Map::MakePaneAndMarker() {
  mEventPane = EventPaneTemplate->Build(MapScreenCache::GetMapTransform(0))->Get<EventPane>();
  mPinSelected = UICacheManager::Instance()->GetItem("Career/PinSelected", false)->Get<MapPinSelected>();
  mPinSelected->Owner()->SetParent(EventSelect->Owner(), false);
}

void Map::FitToScreen() {
  mRestingMap->SetLocalScale(MapScreenCache::MapMeshContainer()->LocalScale());
  // Half the pane's width is how far the middle of the free room lies from the middle of the
  // screen. On a screen 8 wide with a pane of 2, the free 6 are centred 1 to the left.
  BottomOffset->SetLocalPosition(-mEventPane->PaneWidth() / 2, 0, 0);
  MapScreenCache::OnEnterMap(mEventPane->PaneWidth());
}

// On the new pins, if it is still one of them.
static void ChooseAgain(Map& map, const RaceEventData& event) {
  // An event of a difficulty group is represented by the group's pin, so it is looked up and
  // chosen through the group.
  const bool isOfGroup = event.IsDifficultySelectEvent() && event.Group;
  const Ref pin = isOfGroup ? map.EventSelect->GetPinFor(*event.Group) : map.EventSelect->GetPinFor(event);
  if (!pin || pin->IsCompleted()) return;
  isOfGroup ? map.OnGroupSelected(*event.Group) : map.OnEventSelected(event, true);
  map.eventPane()->SkipAnimationIn();
}

void Map::OnResized() {
  if (mGoToRaceAnimating) return;
  MapScreenCache::SetMapPositions();
  GUIPerspectiveCamera->Get<ScreenAnchor>()->Place();
  FitToScreen();
  // Start and current position jump together, since a scroll from the old screen width would show
  // the wrong part of the city.
  mPositionBeforeStep = mTierPosition = To2DP(GetPanelPositionOffset(sPanel));
  ShowPanelAnew();
}

void Map::ShowPanelAnew() {
  // Read before the panel is rebuilt, because OnPanelSelected picks a pin itself and may change
  // what the pane has selected.
  const RaceEventData* chosen = mEventPane->SelectedRaceEvent();
  OnPanelSelected(sPanel);
  if (chosen) ChooseAgain(*this, *chosen);
}

// The cache gets the city back as it was.
void Map::OnDeactivate() {
  // Routines stop first, as they use the pins, the marker and the city that are taken apart below.
  // This also cancels a waiting RemoveOldPins, hence the full removal on the next line.
  StopAllRoutines();
  EventSelect->RemoveAll(true);
  mPinSelected->Clear();
  UICacheManager::Instance()->ReleaseItem(mPinSelected->Owner());
  mPinSelected = nullptr;
  mEventPane->DeactivateAll();
  DestroyNow(mEventPane->Owner());
  const Ref map = MapScreenCache::Map(), city = MapScreenCache::MapMeshContainer();
  if (map) {
    // Taken from the resting copy, because the player may leave while the city is still tilting
    // into place. The copy can be destroyed only after this.
    city->SetLocalPosition(mRestingMap->LocalPosition());
    city->SetLocalRotation(mRestingMap->LocalRotation());
    DestroyNow(mRestingMap);
    city->SetActive(false);
    map->SetActive(false);
    map->KeepAcrossScenes();
  }
  KillRespectBubble();
  FeatureCarPinTexture = nullptr;
  if (mLeavesForLeague) CleanDownManager::Instance()->OnEnterLeagueFromMapScreen();
}

// The city is first seen from high above, and tilts as it comes nearer.
Routine Map::EaseMapRoutine() {
  constexpr float kDuration = 1.5f;
  // Depth starts at 1.5 times its resting value and the x tilt at 0. With a resting z of 10, a
  // share of 0.5 gives 12.5 and half the tilt.
  const Vector3 end = mRestingMap->LocalPosition(), start(end.x, end.y, 1.5f * end.z);
  const Vector3 tilt = mRestingMap->LocalEuler();
  for (float time = 0;; time += Time::Delta()) {
    const float share = EaseOutExpo(time, kDuration);
    MapScreenCache::MapMeshContainer()->SetLocalEuler({tilt.x * share, tilt.y, tilt.z});
    MapScreenCache::MapMeshContainer()->SetLocalPosition(Lerp(start, end, share));
    // Checked after the pose is set, so that the final share of 1 is applied before the routine
    // ends.
    if (time >= kDuration) co_return;
    co_await NextFrame();
  }
}

Routine Map::EasePinsRoutine() {
  constexpr float kDuration = 3;
  // Ends as soon as the race animation begins, leaving the alpha at whatever it has reached.
  for (float time = 0; !mGoToRaceAnimating; time += Time::Delta()) {
    SetAlphaOfPins(EaseOutExpo(time, kDuration));
    if (time >= kDuration) co_return;
    co_await NextFrame();
  }
}

void Map::SetAlphaOfPins(float alpha) {
  EventSelect->SetAlphaOnPins(alpha);
  mPinSelected->SetForceAlpha(alpha);
}

// ---- Panels

Vector3 Map::GetPanelPositionOffset(int panel) {
  // Higher panels lie further right, so the map moves left to show them: panel 2 on a screen 8
  // wide gives -16.
  return {static_cast<float>(-panel) * GUICamera::ScreenWorldWidth(), 0, 0};
}

int Map::EntryPanel() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player || !player->PlayerPhysicsSetup) return 0;
  // After a regulation race the map returns to that race's tier, provided the same car is still
  // selected. Otherwise the car's own tier decides. Both are capped at the highest unlocked one: a
  // car of tier 3 with only tier 1 unlocked opens panel 1.
  if (LastRaceWasRegulation && player->CurrentlySelectedCarDBKey() == LastRaceCarUsed)
    return static_cast<int>(std::min(LastRaceTier, RaceEventQuery::HighestUnlockedClass()));
  return static_cast<int>(
      std::min(player->GetCurrentCar()->GetBaseCarTier(), RaceEventQuery::HighestUnlockedClass()));
}

void Map::GoToCarTier() {
  OnPanelSelected(EntryPanel());
}

void Map::SelectPanel(int panel) {
  sPanel = panel;
  ObjectiveManager::Instance()->OnMapScreenPaneSelected(panel);
}

void Map::TurnPanel(int by) {
  const int panel = sPanel + by;
  // There is no wrapping round: going back from panel 0 does nothing and makes no sound. The
  // online panel can't be left this way.
  if (mGoToRaceAnimating || sPanel == kOnlinePanel || panel < 0 || panel > kLastPanel) return;
  AudioManager::PlaySound(AudioEvent::Frontend_MapScroll);
  OnPanelSelected(panel);
}

void Map::OnPanelSelected(int panel) {
  // First, because the objective text below depends on sPanel and on the objective manager having
  // heard of the new panel.
  SelectPanel(panel);
  // This and the number of daily battles are what OnFrame compares against. If they weren't
  // refreshed here, it would rebuild the panel on every frame.
  mObjective = GetObjectiveText();
  mDailyBattles = Player().NumDailyBattleEventsAvailable();
  mTargetTierPosition = To2DP(GetPanelPositionOffset(panel));
  mPinSelected->OnActivate();
  Pagination->SetPage(panel);
  PreviousTier->SetActive(panel > 0);
  NextTier->SetActive(panel >= 0 && panel < kLastPanel);
  EventSelect->RemoveAll(false);
  StartRoutine(RemoveOldPins(), "RemoveOldPins");
  panel == kOnlinePanel ? MultiplayerPanelSetup() : SingleplayerPanelSetup();
}

Routine Map::RemoveOldPins() {
  co_await Seconds(0.05f);
  // By now the new panel's pins exist. Only those set aside by RemoveAll(false) go.
  EventSelect->RemoveOld();
}

void Map::SingleplayerPanelSetup() {
  if (!mIsEntering && !MultiplayerUtils::DisableMultiplayer)
    Log::AnEvent(Events::SwitchPlayMode, {{Parameters::ModeSwitch, "MultiToSingle"}});
  const bool isLocked = RaceEventQuery::HighestUnlockedClass() < carTierSelected();
  FeatureCarPinTexture = nullptr;
  Pagination->AnimateIn();
  PlacePins(isLocked);
  ShowTitles(isLocked);
  PlacePane();
  // Needs the pins from PlacePins, so it can't move above it.
  PickSelectedPin(isLocked);
  KillRespectBubble();
  RequestFeatureCarIcon();
}

void Map::PlacePins(bool isLocked) {
  if (!isLocked) {
    // Forgets the previous panel's highlight, so that one of the pins made next can claim it.
    EventSelect->RemoveHighlight();
    ObjectiveManager::Instance()->PopulateMapPins(*EventSelect, carTierSelected());
    EventSelect->PopulateFeatureCarPin();
  }
  FixPins();
}

// They take their spots on the city as it will lie when it has stopped scrolling.
void Map::FixPins() {
  // The map is put at its destination just long enough to fix the pins, then back where it was.
  // Both moves happen within one call, so no frame shows the jump.
  MapUpdate(mTargetTierPosition);
  EventSelect->FixPinsToMap(*mRestingMap);
  MapUpdate(mTierPosition);
}

void Map::ShowTitles(bool isLocked) {
  constexpr float kDistrictSize = 0.2f, kLeftOfMiddle = 1.02f;  // the car's name hangs there
  DistrictText->Text = ToUpper(LocalisationManager::Translate(Format("TEXT_DISTRICT_{0}", sPanel + 1)));
  DistrictText->CharacterSize = kDistrictSize;
  LocalisationManager::AdjustText(*DistrictText, GUICamera::ScreenWorldWidth() / 2 - kLeftOfMiddle);
  constexpr float kAroundObjective = 0.45f;  // the ends of its strip, and what lies beside them
  const float room = GUICamera::ScreenWorldWidth() - mEventPane->PaneWidth();
  Title->Owner()->SetActive(!isLocked);
  // The room is divided by the title's scale because the limit is in the title's own units: 6
  // units at scale 0.8 become 7.5, less 0.45 for the ends.
  Title->Initialise(sPanel == kOnlinePanel ? LocalisationManager::Translate("TEXT_MULTIPLAYER_TITLE")
                                           : CarInfo::TierString(carTierSelected(), true),
                    mObjective, room / Title->Owner()->LocalScale().x - kAroundObjective);
}

std::string Map::GetObjectiveText() {
  if (sPanel == kOnlinePanel && MultiplayerUtils::IsMultiplayerObjectiveComplete())
    return LocalisationManager::Translate("TEXT_MULTIPLAYER_OBJECTIVE_POSTELITE");
  return ObjectiveManager::Instance()->GetCurrentObjectiveDescription();
}

void Map::PlacePane() {
  // Parented to the panel's part of the map, so the pane scrolls with it. Its x places it at the
  // right edge: 6.02 for a screen of 8 and a pane of 2.
  mEventPane->Owner()->SetParent(MapScreenCache::GetMapTransform(sPanel), false);
  mEventPane->Owner()->SetLocalPosition(GUICamera::ScreenWorldWidth() - mEventPane->PaneWidth() + 0.02f,
                                        0.04f - CommonUI::Instance()->NavBar()->GetHeight(), -0.5f);
}

void Map::RequestFeatureCarIcon() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || !feature->ShowEventOnMap()) return;
  AssetProviderClient::Instance().RequestAsset(feature->Car + "_icon",
                                               {this, &Map::FeatureCarPinTextureLoaded}, this);
}

void Map::FeatureCarPinTextureLoaded(const std::string& assetID, const BundlePtr& bundle) {
  if (!bundle) return;
  // With two or more entries the second is the icon, otherwise the first. It is loaded before the
  // bundle is released.
  FeatureCarPinTexture = bundle->Load<Texture>(bundle->Entries().size() >= 2 ? 1 : 0);
  AssetProviderClient::Instance().ReleaseAsset(assetID, this);
}

// ---- Scrolling

void Map::MapUpdate(Vector3 position) {
  // Pins and city get the same shift, which keeps them together. The city is offset by half a
  // screen, (-4, 3) for a screen of 8 by 6.
  EventSelect->Owner()->SetLocalPosition(position);
  MapScreenCache::Map()->SetLocalPosition(
      position + Vector3(-GUICamera::ScreenWorldWidth(), GUICamera::ScreenWorldHeight(), 0) / 2.0f);
}

void Map::SetupMesh() {
  const bool isOnline = sPanel == kOnlinePanel;
  MapScreenCache::SetupMesh(isOnline ? MultiplayerMapOffset : 0,
                            isOnline ? MultiplayerMapTint : CareerMapTint);
}

void Map::OnFixedStep() {
  const Vector3 way = mTargetTierPosition - mTierPosition + mDragOffset;
  mPositionBeforeStep = mTierPosition;
  mStepTime = Time::Now();
  // Each step covers a fifth of the remaining way: from 10 units off it moves 2, then 1.6. Below a
  // squared distance of 0.0005, about 0.022 units, it jumps the rest, as the easing alone would
  // never arrive.
  mTierPosition = To2DP(mTierPosition + (glm::dot(way, way) >= 0.0005f ? 0.2f * way : way));
  // Cleared after the step has used it, so once the finger lifts the next step heads back to the
  // panel.
  if (!mIsDragging) mDragOffset = Vector3(0);
  SetupMesh();
}

// A drag only pulls at the map, which springs back.
void Map::OnDragUpdate(GenericTouch touch) {
  mIsDragging = sPanel != kOnlinePanel && !mGoToRaceAnimating;
  // The map follows the finger at 0.3 of its distance, and the pull adds up until the drag ends.
  mDragOffset.x = mIsDragging ? mDragOffset.x + touch.DeltaPosition.x / kPixelsPerUnit * 0.3f : 0;
  // The first panel can't be pulled to the right, where nothing lies before it.
  if (sPanel == 0) mDragOffset.x = std::min(mDragOffset.x, 0.0f);
}

void Map::OnFlick(GenericTouch touch) {
  const float speed = touch.AverageEndingVelocity().x;
  // A flick to the right brings the previous panel, one to the left the next.
  if (speed != 0) TurnPanel(speed > 0 ? -1 : 1);
}

// ---- Each frame

void Map::OnFrame() {
  if (!mEventPane) return;
  TellAboutFuel();
  // Blends the last two steps by the time since the latter: 0.01 seconds into a step of 0.02 draws
  // the point halfway.
  MapUpdate(Lerp(mPositionBeforeStep, mTierPosition,
                 static_cast<float>(Time::Now() - mStepTime) / Time::FixedDelta()));
  // Returns before the checks below, which could replace the pins in the middle of the animation.
  if (mGoToRaceAnimating) return HandleGoToRaceAnimation();
  // A new objective can call for other pins, so the panel is rebuilt and its selection picked
  // afresh. The daily battles' check keeps the player's choice where its pin survives.
  if (GetObjectiveText() != mObjective) OnPanelSelected(sPanel);
  if (Player().NumDailyBattleEventsAvailable() != mDailyBattles) ShowPanelAnew();  // midnight
  mScreenConditional.OfferNextPopUp();
}

void Map::TellAboutFuel() {
  // Tried on each frame until the message can be shown. The flag is set only then, so a busy
  // moment merely delays it.
  if (mHasToldAboutFuel || Player().RacesEntered >= 1 || FuelManager::Instance().GetFuel() <= 0 ||
      !Attention::IsFree())
    return;
  CommonUI::Instance()->FuelStats()->ShowMessage("TEXT_FUEL_TUTORIAL_POPDOWN", true);
  mHasToldAboutFuel = true;
}
