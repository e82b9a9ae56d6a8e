// What the race server is asked for a list of opponents, and what is made of its answer.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/json.h"

class CarGarageInstance;
class CarInfo;
class OpponentInfo;

namespace OpponentSearch {

constexpr const char* kCall = "ziz_match_123";

JsonDict Request();
// Up to twenty, shuffled: those of its tier, and of the next one up or down when it is near that.
std::vector<const CarInfo*> GetEligibleMultiplayerCars(const CarGarageInstance& currentCar);

std::vector<std::shared_ptr<OpponentInfo>> ReadOpponents(
    const JsonDict& reply);  // without those that are of no use
void UpdateMysteryRacer();   // of the streak's opponents, every few streaks

}  // namespace OpponentSearch
