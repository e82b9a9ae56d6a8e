// What the objectives do on the map. All but the placing of pins does nothing while another screen is shown.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/object/object.h"
#include "guidance/objective_chain.h"

class CareerModeMapEventSelect;
class EventPin;
class ObjectiveHint;

namespace ObjectiveMap {

Ref<EventPin> Place(CareerModeMapEventSelect& pins, ObjectivePin kind, eCarTier tier);  // if it has one event

void Select(EventPin& pin);
bool SelectTier(eCarTier tier);  // false without the map
void GreyOutRegulationPin();

void PointAtRaceButton(ObjectiveHint& hint, const char* text);
void PointAtMechanic(ObjectiveHint& hint, const char* text);

}  // namespace ObjectiveMap
