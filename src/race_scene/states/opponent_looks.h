// What the opponent's car wears in the race that is being set up. A driver with a name looks the same each time
// he is met.
#pragma once

#include <string>

#include "engine/base/colour.h"

class CarInfo;
class CarVisuals;
class PlayerInfo;
struct CarUpgradeSetup;

namespace OpponentLooks {

// The name of an asset; "No Livery" or empty without one.
std::string Livery(const CarInfo& car, const CarUpgradeSetup& setup, const PlayerInfo& card);
void Paint(CarVisuals& visuals, const CarInfo& car, const std::string& livery, const PlayerInfo& card,
           const Colour& playersPaint);

}  // namespace OpponentLooks
