/*
 * Carries out on the career map what objectives ask for: their pins, the selection of an event or
 * tier, and hint bubbles. Place works on the pins it is handed, while the other functions look up
 * the live map at each call and keep no reference to it.
 */
#include "objectives/objective_map.h"

#include "objectives/objective_hint.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pane/event_pane.h"
#include "screens/map/pane/go_race_button.h"
#include "ui/stack/vexa_screen_manager.h"

// Null doesn't mean that nothing was placed: the regulation, crew and mechanic pins are put up
// too, but give the caller no pin to select.
Ref<EventPin> ObjectiveMap::Place(CareerModeMapEventSelect& pins, ObjectivePin kind, eCarTier tier) {
  switch (kind) {
    case ObjectivePin::None:
      return nullptr;
    case ObjectivePin::Regulation:
      pins.PopulateCustomCarRaces(tier);
      return nullptr;
    case ObjectivePin::Crew:
      pins.PopulateMainEvents(tier, false);
      return nullptr;
    case ObjectivePin::Mechanic:
      pins.CreateCustomPin(CustomPin::CustomType::Mechanic, pins.CustomPinMechanic, 0, 1, 1);
      return nullptr;
    case ObjectivePin::Ladder:
      return pins.PopulateLadderRaces(tier);
    case ObjectivePin::Daily:
      return pins.PopulateDriverBattle(tier);
    case ObjectivePin::Restriction:
      return pins.PopulateRestrictionRaces(tier);
    case ObjectivePin::CarSpecific:
      return pins.PopulateCarSpecificEvents(tier);
    case ObjectivePin::Manufacturer:
      return pins.PopulateManufacturerSpecificEvents(tier);
  }
  return nullptr;
}

// The online panel has no pin of an objective's: that one is left from an earlier visit.
void ObjectiveMap::Select(EventPin& pin) {
  auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
  if (!map || CareerModeMapScreen::mapPaneSelected() == CareerModeMapScreen::kOnlinePanel) return;
  // A pin without event data, or one already completed, leaves the selection alone.
  if (pin.EventData() && !pin.IsCompleted()) map->OnEventSelected(*pin.EventData());
}

bool ObjectiveMap::SelectTier(eCarTier tier) {
  auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
  if (map) map->OnTierSelected(tier);
  return map != nullptr;
}

void ObjectiveMap::GreyOutRegulationPin() {
  const auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
  const Ref pin = map ? map->EventSelect->GetRRPin() : nullptr;
  if (pin && !pin->IsCompleted()) pin->SetupCompleted(false);
}

// From the left, where it leaves the prize to be read.
void ObjectiveMap::PointAtRaceButton(ObjectiveHint& hint, const char* text) {
  const auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
  if (!map) return;
  // The bubble is made at the origin first, since FixTo needs one and then sets its place. A
  // pointer of 1 puts the tip at the right end, towards the button to whose left it hangs.
  hint.Above(Vector3(0), text, 1);
  hint.FixTo(map->eventPane()->RaceButton->Owner(), {-0.56f, 0.26f, 0});
}

// It is fixed to the panel, and not to the pin, which is made anew with every change of the map.
void ObjectiveMap::PointAtMechanic(ObjectiveHint& hint, const char* text) {
  const auto* map = VexaScreenManager::Live<CareerModeMapScreen>();
  const Ref pin = map ? map->EventSelect->GetPinFor(CustomPin::CustomType::Mechanic) : nullptr;
  if (!pin) return;
  hint.Below(Vector3(0), text, 0.2f);
  // The pin's own place within the panel is added in, so the bubble sits 0.36 below the pin.
  hint.FixTo(pin->Owner()->Parent(), pin->Owner()->LocalPosition() + Vector3(0, -0.36f, -1));
}
