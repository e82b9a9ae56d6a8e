// What a stage of an upgrade costs at this moment. The price box shows this, and the purchase charges it.
#pragma once

#include "offers/mini_store_controller.h"

class CarGarageInstance;
class CarUpgradeData;

// `express`: at the side of the track, before an online race, where only gold counts.
namespace UpgradePrices {

int NumberOfFreeUpgrades(int stage);
bool HaveFreeUpgrades(int stage, bool express);
ItemCost Of(const CarGarageInstance& car, const CarUpgradeData& upgrade, bool express);

}  // namespace UpgradePrices
