// The race as lessons and hints see it. They may ask at any time, also when there is no race.
#pragma once

#include <string>

#include "race_scene/race/race_state_machine.h"

class CarPhysics;
class RaceHUDAnimator;

namespace WatchedRace {

// base_dont_use_this without a race. It is at its end as soon as the player is through: he has nothing left to learn.
RaceStateEnum State();
bool IsBetween(RaceStateEnum first, RaceStateEnum last);
const CarPhysics* Car();  // the player's; null until it is loaded
bool CarHasNitrous();     // fitted for this race

Ref<RaceHUDAnimator> HUD();  // null while there is none
bool HasHUDArrived();
bool IsHUDMoving();

void Restart();  // online, too

// Translated, with the keys that are mapped: {0} throttle, {1} nitrous, {2} gear up, {3} gear down.
std::string TextWithKeys(const std::string& textId);

}  // namespace WatchedRace
