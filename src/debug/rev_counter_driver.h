// Decides what to press in a race from what its HUD shows, as a player would.
#pragma once

#include "cars/physics/driver_inputs.h"

class CarPhysics;
class RaceEventData;

// Well: launches in the green, shifts on the perfect light and fires the nitrous in second gear. Badly: launches
// at idle, shifts far too early and forgets the nitrous.
enum class Driving { Well, Badly };

DriverInputs WatchRevCounter(const CarPhysics& car, Driving how);

// For a race between equals: the player gets into the car of the event's opponent, with the same upgrades but for
// the nitrous.
void LendCarLike(const RaceEventData& event, int nitrousLevel);

void HearAllHints();  // none interrupts his races from now on
