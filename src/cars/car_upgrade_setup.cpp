/*
 * Fills in a car's setup, either with random fitted levels or with the strength of hired help
 * worked out from the car's record and performance index.
 */
#include "cars/car_upgrade_setup.h"

#include "cars/car_info.h"
#include "engine/base/random.h"

void CarUpgradeSetup::PickRandomUpgrades() {
  static constexpr eUpgradeType kOrder[] = {
      eUpgradeType::TURBO,  eUpgradeType::ENGINE,  eUpgradeType::TYRES, eUpgradeType::TRANSMISSION,
      eUpgradeType::INTAKE, eUpgradeType::NITROUS, eUpgradeType::BODY};
  // Each kind draws from the shared random source in turn, so another order would give other cars
  // from the same draws. Tyres start at 3, and levelOwned is left alone.
  for (const eUpgradeType type : kOrder)
    StatusOf(type).levelFitted =
        GameRandom().Range(type == eUpgradeType::TYRES ? 3 : 0, CarUpgradeData::NUM_UPGRADE_LEVELS);
}

// Each figure is a straight line over the index: a slope of 0.01 and an intercept of 2 give 7 at
// 500. The switches for active help are not touched.
void CarUpgradeSetup::SetupConsumableParams(const CarInfo& car, int ppIndex) {
  const auto pp = static_cast<float>(ppIndex);
  EngConsumableEnginePercent =
      car.EngineConsumableEngineGraphSlope * pp + car.EngineConsumableEngineGraphIntercept;
  EngConsumableTyreAdd =
      RoundToInt(car.EngineConsumableTyreGraphSlope * pp + car.EngineConsumableTyreGraphIntercept);
  TyreConsumableEnginePercent =
      car.TyreConsumableEngineGraphSlope * pp + car.TyreConsumableEngineGraphIntercept;
  TyreConsumableTyreAdd =
      RoundToInt(car.TyreConsumableTyreGraphSlope * pp + car.TyreConsumableTyreGraphIntercept);
  NitConsumableBodyAdd = car.NitrousConsumableBodyGraphSlope * pp + car.NitrousConsumableBodyGraphIntercept;
}
