/*
 * Puts the pins of a tier's events, and custom ones, on the map and passes presses on to
 * MapScreen. The Populate methods look an event up, CreatePin takes a pin from the UI cache and
 * places it, and Adopt connects and lists it. Pins are lent, not owned: RemoveAll retires them to
 * mOldPins, and RemoveOld returns them to the cache, either at once or when RemoveAll is next
 * called.
 */
#include "screens/map/career_mode_map_event_select.h"

#include "career/race_event_query.h"
#include "core/scene/scene_object_helper.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/sprite.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/map_screen_cache.h"
#include "screens/map/pins/map_pin_selected.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/ui_cache_manager.h"

COMPONENT(CareerModeMapEventSelect)

namespace {

// The tier must be one that the event data holds, since a reference leaves no way to answer with
// nothing.
const BaseCarTierEvents& EventsOf(eCarTier tier) {
  return *RaceEventDatabase::Instance().EventData()->GetTierEvents(tier);
}

// The first match in the order of creation, or null if there is none.
template <class Pin, class Test>
Ref<Pin> FirstOf(const std::vector<Ref<Pin>>& pins, const Test& matches) {
  const auto found = std::ranges::find_if(pins, [&](const Ref<Pin>& pin) { return matches(*pin); });
  return found == pins.end() ? nullptr : *found;
}

}  // namespace

// ---- Places

Vector2 CareerModeMapEventSelect::ConvertUIPinPosition(Vector2 position) {
  // Input runs from -1 to 1 across the screen, with a strip of 0.5 kept free at the top. On a
  // screen 2.5 high, y = 1 gives 1 - 0.25 = 0.75, which is 0.5 below the upper edge at 1.25, and y
  // = -1 gives -1.25, the lower edge itself.
  return {position.x * GUICamera::ScreenWorldWidth() / 2,
          position.y * (GUICamera::ScreenWorldHeight() - 0.5f) / 2 - 0.25f};
}

Vector2 CareerModeMapEventSelect::GetPositionOfEvent(const RaceEventData& event) const {
  using Kind = eRaceEventKind;
  const std::pair<Kind, Vector2> places[] = {
      {Kind::RegulationRace, RegulationRace}, {Kind::CrewBattle, CrewRace},
      {Kind::DailyBattle, DailyBattle},       {Kind::Ladder, LadderRace},
      {Kind::Restriction, RestrictionRace},   {Kind::CarSpecific, CarSpecific},
      {Kind::Challenge, Challenge},           {Kind::ManufacturerSpecific, {-0.1f, 0.625f}},
      {Kind::ZaduVadOvuza, MultiZaduVadOvuza}};
  for (const auto& [kind, place] : places)
    if (kind == event.Kind) return place;
  // Kinds without a place of their own land in the middle.
  return {0, 0};
}

Ref<SceneObject> CareerModeMapEventSelect::PlacePin(const char* path, Vector2 position) {
  // A pin from the cache may have been used before, so its parent, scale, active state and
  // position are all set anew.
  const Ref<SceneObject> pin = UICacheManager::Instance()->GetItem(path, false);
  pin->SetParent(Owner(), false);
  pin->SetLocalScale(1);  // the online panel hides some, and enlarges one
  pin->SetActive(true);
  pin->SetLocalPosition(SceneObjectHelper::To2DP(
      Vector3(position, 1) -
      CareerModeMapScreen::GetPanelPositionOffset(CareerModeMapScreen::mapPaneSelected())));
  return pin;
}

void CareerModeMapEventSelect::FixPinsToMap(const SceneObject& restingMap) {
  const Ref ground = MapScreenCache::MapMeshFilter();
  // Until there is a map mesh, the pins stay where PlacePin put them.
  if (!ground) return;
  const auto fix = [&](BasePin* pin) {
    pin->SetupPosition(restingMap, *ground, MapScreenCache::MapMeshContainer());
  };
  for (BasePin* pin : mEventPins) fix(pin);
  for (BasePin* pin : mCustomPins) fix(pin);
}

void CareerModeMapEventSelect::SetAlphaOnPins(float alpha) {
  for (BasePin* pin : mEventPins) pin->SetAlpha(alpha);
  for (BasePin* pin : mCustomPins) pin->SetAlpha(alpha);
}

// ---- Making pins

void CareerModeMapEventSelect::PopulateMainEvents(eCarTier tier, bool shouldHighlight) {
  CreateEventPin(&RaceEventQuery::GetCrewBattleEvent, tier, shouldHighlight);
}
Ref<EventPin> CareerModeMapEventSelect::PopulateLadderRaces(eCarTier tier) {
  return CreateEventPin(&RaceEventQuery::GetLadderEvent, tier);
}
Ref<EventPin> CareerModeMapEventSelect::PopulateRestrictionRaces(eCarTier tier) {
  return CreateEventPin(&RaceEventQuery::GetRestrictionEvent, tier);
}
Ref<EventPin> CareerModeMapEventSelect::PopulateCarSpecificEvents(eCarTier tier) {
  return CreateEventPin(&RaceEventQuery::GetCarSpecificEvent, tier);
}
Ref<EventPin> CareerModeMapEventSelect::PopulateManufacturerSpecificEvents(eCarTier tier) {
  return CreateEventPin(&RaceEventQuery::GetManufacturerSpecificRaceEvent, tier);
}
Ref<EventPin> CareerModeMapEventSelect::PopulateDriverBattle(eCarTier tier) {
  return CreateEventPin(&RaceEventQuery::GetDailyBattleEvent, tier);
}

void CareerModeMapEventSelect::PopulateCustomCarRaces(eCarTier tier) {
  const RaceEventGroup* group = RaceEventQuery::GetRegulationRaceEvent(EventsOf(tier));
  if (!group || group->RaceEvents.empty()) return;
  // The group's first event decides the place and name; the Setup call below then gives the pin
  // the whole group.
  const Ref pin = CreatePin(group->RaceEvents.front());
  pin->Setup(*group);
  Adopt(pin, true);
}

// With nothing left to win, the first event stands there, crossed out.
Ref<EventPin> CareerModeMapEventSelect::CreateEventPin(GetRaceEvent getRaceEvent, eCarTier tier,
                                                       bool shouldHighlight) {
  const RaceEventData* next = getRaceEvent(EventsOf(tier), false);
  const RaceEventData* event = next ? next : getRaceEvent(EventsOf(tier), true);
  // Both queries came back empty, so the tier has no event of this kind and gets no pin. Callers
  // must expect null.
  if (!event) return nullptr;
  const Ref pin = CreatePin(*event);
  pin->Setup(*event);
  if (!next) pin->SetupCompleted(true);
  Adopt(pin, shouldHighlight);
  return pin;
}

Ref<EventPin> CareerModeMapEventSelect::CreatePin(const RaceEventData& event) {
  const Ref pin = PlacePin("Career/EventPin", ConvertUIPinPosition(GetPositionOfEvent(event)));
  pin->SetName("EventPin-" + event.Parent()->GetProgressBarText(event));
  return pin->Get<EventPin>();
}

void CareerModeMapEventSelect::Adopt(EventPin* pin, bool shouldHighlight) {
  pin->AddCallback({pin, &EventPin::PlayButtonSound});
  pin->AddCallback({this, &CareerModeMapEventSelect::OnEventPress, pin});
  mEventPins.emplace_back(pin);
  // The flag is used up by the first pin adopted, whether or not that one may be highlighted. If a
  // pin with shouldHighlight false comes first, a later one with true isn't highlighted either,
  // until RemoveHighlight sets the flag again.
  if (std::exchange(mHighlightNextPopulatedEvent, false) && shouldHighlight) mHighlightedPin = pin;
}

// Unlike event pins, the position is used as given and doesn't go through ConvertUIPinPosition.
void CareerModeMapEventSelect::CreateCustomPin(CustomPin::CustomType type, Vector2 position,
                                               float overlayOffset, float overlayScale, float barScale) {
  const Ref pin = PlacePin("Career/CustomPin", position)->Get<CustomPin>();
  pin->CustomSprite->Owner()->SetLocalScale({overlayScale, overlayScale, 1});
  pin->CustomSprite->Owner()->SetLocalPosition(0, overlayOffset, 0);
  pin->NameBar->Owner()->SetLocalScale({barScale, barScale, 1});
  pin->Setup(type, false);
  pin->AddCallback({this, &CareerModeMapEventSelect::OnCustomPress, pin.Get()});
  mCustomPins.push_back(pin);
}

// Also arms the highlight for the next pin that Adopt receives.
void CareerModeMapEventSelect::RemoveHighlight() {
  mHighlightedPin = nullptr;
  mHighlightNextPopulatedEvent = true;
}

// ---- Taking them away

void CareerModeMapEventSelect::RemoveAll(bool deleteAll) {
  KillTutorialMultiplayerPinBubbles();
  DisplayMultiplayerDisabledPins({});
  CloseTooltip();
  // Returns the pins retired last time before the current ones take their place in mOldPins, so at
  // most one earlier set is waiting there.
  RemoveOld();
  for (BasePin* pin : std::exchange(mEventPins, {})) mOldPins.emplace_back(pin);
  for (BasePin* pin : std::exchange(mCustomPins, {})) mOldPins.emplace_back(pin);
  // Retired pins may stay on the map for a while, but a press on them must no longer select
  // anything.
  for (BasePin* pin : mOldPins) pin->RemoveCallbacks();
  if (deleteAll) RemoveOld();
}

void CareerModeMapEventSelect::RemoveOld() {
  // The list is emptied before the loop starts, so no pin can be returned to the cache twice.
  for (BasePin* pin : std::exchange(mOldPins, {})) {
    // The marker has to let go of the pin first, because the cache may hand the same object out
    // again for another event.
    if (const Ref marker = MapScreen->PinSelected()) marker->Dereference(pin);
    pin->Cleanup();
    UICacheManager::Instance()->ReleaseItem(pin->Owner());
  }
}

// ---- Finding them

Ref<EventPin> CareerModeMapEventSelect::GetPinFor(const RaceEventGroup& group) const {
  // Compared by address, here and for events below: a copy with the same contents finds no pin.
  return FirstOf(mEventPins, [&](const EventPin& pin) { return pin.GroupData() == &group; });
}
Ref<EventPin> CareerModeMapEventSelect::GetPinFor(const RaceEventData& event) const {
  return FirstOf(mEventPins, [&](const EventPin& pin) { return pin.EventData() == &event; });
}
Ref<CustomPin> CareerModeMapEventSelect::GetPinFor(CustomPin::CustomType type) const {
  return FirstOf(mCustomPins, [&](const CustomPin& pin) { return pin.Type() == type; });
}
Ref<EventPin> CareerModeMapEventSelect::GetRRPin() const {
  // A pin set up with a single regulation race doesn't count; it must stand for the group, as the
  // one from PopulateCustomCarRaces does.
  return FirstOf(mEventPins,
                 [](const EventPin& pin) { return pin.IsGroupPin() && pin.EventData()->IsRegulationRace(); });
}
Ref<EventPin> CareerModeMapEventSelect::GetFeatureCarPin() const {
  return FirstOf(mEventPins, [](const EventPin& pin) { return pin.EventData()->IsFeatureCarEvent(); });
}

// ---- Presses

void CareerModeMapEventSelect::OnEventPress(EventPin* pin) {
  if (pin->IsCompleted()) return;
  // Groups are tested first because a group pin has event data as well, which GetRRPin relies on.
  // The other way round, a press would select one race instead of the group.
  if (pin->IsGroupPin()) return MapScreen->OnGroupSelected(*pin->GroupData());
  MapScreen->OnEventSelected(*pin->EventData());
}

void CareerModeMapEventSelect::OnCustomPress(CustomPin* pin) {
  // Custom pins play their sound here, whereas event pins have a callback of their own for it,
  // added in Adopt.
  pin->PlayButtonSound();
  MapScreen->OnCustomSelected(pin->Type());
}
