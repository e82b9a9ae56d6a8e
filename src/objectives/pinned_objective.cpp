/*
 * Keeps the pin that was placed last, so that it can be selected later; without one, selecting
 * does nothing.
 */
#include "objectives/pinned_objective.h"

#include "objectives/objective_map.h"
#include "screens/map/pins/event_pin.h"

void PinnedObjective::PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) {
  mPin = ObjectiveMap::Place(eventSelect, Rule().Pin, tier);
}

void PinnedObjective::SelectPin() const {
  if (mPin) ObjectiveMap::Select(*mPin);
}
