// Builds a car's physics from its record, its upgrades, the mechanic's service and hired help, and keeps the
// figures before and after the upgrades.
//
//   CarPhysicsSetupCreator creator(car, physics);
//   creator.InitialiseCarPhysics(setup);
//   creator.ApplyCarUpgrades(setup);
//   creator.CalculatePerformanceIndex(ppData, isHumanCar);
#pragma once

#include <string>

#include "cars/car_info.h"
#include "cars/car_upgrade_setup.h"
#include "cars/physics/car_gear_change_light_ranges_data.h"
#include "cars/trials/car_performance_index_data.h"

class CarPerformanceIndexCalculator;
class CarPhysics;

class CarPhysicsSetupCreator {
 public:
  // Figures as the player is told them, with the simulation's units.
  struct Stats {
    int HP = 0;
    float Weight = 0;  // kilograms
    float Grip = 0;
    float EngineRevRate = 0;
    float AeroCoeff = 0;
    float GearShiftTime = 0;  // seconds
    float NitrousDuration = 0;
    float NitrousHPBoost = 0;
  };

  // The car's record must outlive this.
  CarPhysicsSetupCreator(const CarInfo& car, CarPhysics& physics) : carInfo(car), mPhysics(physics) {}

  void InitialiseCarPhysics(const CarUpgradeSetup& setup,
                            const CarGearChangeLightRangesData& gearLights = {});
  void SetStatsPriorToUpgrade() { PriorToUpgrade = CurrentStats(); }
  void SetStatsAfterUpgrade() { New = CurrentStats(); }
  void CalculateStockSetup();
  void ApplyCarUpgrades(const CarUpgradeSetup& setup);
  // One level, counted from 1, more or less.
  void ApplyDeltaCarUpgrade(eUpgradeType type, int level) { ProcessUpgrade(type, level, 1); }
  void ApplyNegativeDeltaCarUpgrade(eUpgradeType type, int level) { ProcessUpgrade(type, level, -1); }
  void ApplySuperNitrous(float fraction);  // 0 gives none

  void CalculatePerformanceIndex(const CarPerformanceIndexData& data,
                                 bool isHumanCar);  // runs the quarter mile
  void SetPerformancePotentialStats(CarPerformanceIndexCalculator& calculator, bool isHumanCar);
  void SetCachedPerformancePotentialStats(int perfIndex);

  const CarInfo& carInfo;
  Stats PriorToUpgrade, New;
  int NewPerformanceIndex = 0;  // the record's until one was worked out
  int TheoreticalTopSpeedMPH = 0;
  bool HaveAnyUpgradesBeenFitted = false;
  bool HasAnyNitrousUpgradeBeenFitted = false;
  bool HasAnyTurboUpgradeBeenFitted = false;
  bool HasAnyTyreUpgradeBeenFitted = false;

 private:
  Stats CurrentStats() const;
  void ProcessUpgrade(eUpgradeType type, int level, int sign);
  void ApplyToCarPhysics(const CarUpgradeData& upgrade, int sign);
  void CalculateTopSpeed();

  CarPhysics& mPhysics;
};
