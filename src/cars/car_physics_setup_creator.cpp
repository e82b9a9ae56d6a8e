/*
 * Builds the physics of one car from its catalogue record and its upgrades, and derives the
 * figures shown for it. InitialiseCarPhysics must come first: it sets the base values to which
 * ApplyCarUpgrades adds differences. Top speed, stats and performance index are then read from the
 * shared mPhysics, so each describes the car as it stands at the time of the call.
 */
#include "cars/car_physics_setup_creator.h"

#include "cars/physics/car_physics.h"
#include "cars/player_cars.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "engine/base/log.h"

// Starts from copies of the base data, so the upgrades change this car's values and not the shared
// record. The flags and the performance index are reset as well.
void CarPhysicsSetupCreator::InitialiseCarPhysics(const CarUpgradeSetup& setup,
                                                  const CarGearChangeLightRangesData& gearLights) {
  CarPhysics& car = mPhysics;
  car.GearBoxData = carInfo.BaseGearBoxData;
  car.EngineData = carInfo.BaseEngineData;
  car.TireData = carInfo.BaseTyreData;
  car.ChassisData = carInfo.BaseChassisData;
  car.NitrousData = carInfo.BaseNitrousData;
  // Zero stands for "not given". Upgrades later change both masses by the same amount, but
  // CurrentStats shows the cosmetic one.
  if (car.ChassisData.CosmeticMass == 0) car.ChassisData.CosmeticMass = car.ChassisData.Mass;
  NewPerformanceIndex = carInfo.BasePerformanceIndex;
  HaveAnyUpgradesBeenFitted = HasAnyNitrousUpgradeBeenFitted = HasAnyTurboUpgradeBeenFitted =
      HasAnyTyreUpgradeBeenFitted = false;

  // Percentages add up and don't multiply: fettling of 2, engine help of 3 and tyre help of 1 give
  // 1 + 0.02 + 0.03 + 0.01 = 1.06. Without any of them the factor stays 1 and changes nothing.
  car.FettledEngineFactor = setup.IsFettled ? 1.0f + setup.FettleEnginePercent / 100.0f : 1.0f;
  car.FettledTyreFactor = setup.IsFettled ? setup.FettleTyreAdd : 0;
  car.ConsumableTyreFactor = 0;
  if (setup.EngineConsumableActive) {
    car.FettledEngineFactor += setup.EngConsumableEnginePercent / 100.0f;
    car.ConsumableTyreFactor = setup.EngConsumableTyreAdd;
  }
  if (setup.TyreConsumableActive) {
    car.FettledEngineFactor += setup.TyreConsumableEnginePercent / 100.0f;
    // Added, since the engine consumable may already have put its share here.
    car.ConsumableTyreFactor += setup.TyreConsumableTyreAdd;
  }
  car.ConsumableNitrousBodyFactor = setup.NitrousConsumableActive ? setup.NitConsumableBodyAdd : 0.0f;

  car.Initialise(gearLights);
  // A loss of 15 per cent leaves a multiplier of 0.85.
  car.TransmissionPowerLossMultiplier = (100.0f - carInfo.TransmissionLoss) / 100.0f;
  car.Engine.RedLineRPM = static_cast<float>(carInfo.BaseRedlineRPM);
  car.OptimalLaunchRPM = static_cast<float>(carInfo.OptimalLaunchRPM);
  car.GearBox.SetOptimalGearChangeMPHArray(carInfo.BaseGearBoxData.DebugChangeGearAtMPH);
  // Ties the calculated power to the advertised one before this class applies upgrades. With 300
  // shown and 250 calculated, the ratio is 1.2, and a later calculated peak of 275 is shown as
  // 330.
  car.HorsePowerDisplayRatio =
      static_cast<float>(carInfo.FlyWheelPower) / static_cast<float>(car.Engine.TruePeakHorsePower());
  car.CarTier = carInfo.BaseCarTier;
}

// Nothing is applied between the two stats calls, so both see the same stock car.
void CarPhysicsSetupCreator::CalculateStockSetup() {
  InitialiseCarPhysics(CarUpgradeSetup::NullCarSetup());
  SetStatsPriorToUpgrade();
  SetStatsAfterUpgrade();
}

void CarPhysicsSetupCreator::ApplyCarUpgrades(const CarUpgradeSetup& setup) {
  // The last level applied says whether the nitrous is continuous, so nitrous comes last.
  static constexpr eUpgradeType kOrder[] = {
      eUpgradeType::ENGINE, eUpgradeType::BODY,         eUpgradeType::TURBO,  eUpgradeType::INTAKE,
      eUpgradeType::TYRES,  eUpgradeType::TRANSMISSION, eUpgradeType::NITROUS};
  // Each level holds only its difference, so all levels up to the fitted one are applied: level 3
  // means 1, 2 and 3, and level 0 nothing. A second call without initialising again would add
  // everything twice.
  for (const eUpgradeType type : kOrder)
    for (int level = 1; level <= setup.StatusOf(type).levelFitted; level++) ProcessUpgrade(type, level, 1);
  // With nothing fitted, ProcessUpgrade never runs, and this call alone works out the top speed.
  CalculateTopSpeed();
}

// A sign of 1 adds the upgrade's differences and -1 takes them away. A level that the car doesn't
// have is logged and skipped.
void CarPhysicsSetupCreator::ProcessUpgrade(eUpgradeType type, int level, int sign) {
  if (const CarUpgradeData* upgrade = carInfo.Upgrade(type, level)) {
    ApplyToCarPhysics(*upgrade, sign);
    HaveAnyUpgradesBeenFitted = true;
    if (type == eUpgradeType::TYRES) HasAnyTyreUpgradeBeenFitted = true;
    if (type == eUpgradeType::NITROUS) HasAnyNitrousUpgradeBeenFitted = true;
    if (type == eUpgradeType::TURBO) HasAnyTurboUpgradeBeenFitted = true;
  } else {
    LogWarning("SHouldn't have a null car upgrade");
  }
  // The upgrade may have moved the red line, on which the top speed depends.
  CalculateTopSpeed();
}

void CarPhysicsSetupCreator::ApplyToCarPhysics(const CarUpgradeData& upgrade, int sign) {
  CarPhysics& car = mPhysics;
  const auto s = static_cast<float>(sign);
  // Null means that the upgrade leaves the torque curve alone. A curve can't be scaled by the sign
  // like the numbers below, so the sign chooses the method.
  if (const InGameTorqueCurve* torque = upgrade.TorqueCurveDifference()) {
    if (sign > 0)
      car.Engine.TorqueCurve.AddTorqueCurve(*torque);
    else
      car.Engine.TorqueCurve.TakeAwayTorqueCurve(*torque);
  }
  car.ChassisData.Mass += s * upgrade.WeightDifference;
  car.ChassisData.CosmeticMass += s * upgrade.WeightDifference;
  car.TireData.TireGripMax += s * upgrade.GripDifference;
  car.EngineData.EngineRevRate += s * upgrade.EngineRevRateDifference;
  car.ChassisData.DragCoefficient += s * upgrade.DragCoeffDifference;
  car.NitrousData.Duration += s * upgrade.NitrousTime;
  car.NitrousData.HorsePowerIncrease += s * upgrade.NitrousHPBoost;
  car.GearBoxData.ClutchDelay += s * upgrade.GearShiftTimeDifference;
  car.Engine.RedLineRPM += s * static_cast<float>(upgrade.ExtraRPMAvailable);
  // Overwritten by an upgrade of any type, not only nitrous, hence the order in ApplyCarUpgrades.
  car.NitrousData.IsContinuous = upgrade.IsNitrousContinuous;
}

void CarPhysicsSetupCreator::CalculateTopSpeed() {
  const GearBox& gearBox = mPhysics.GearBox;
  // The speed at the red line in the highest gear, from gearing and wheel radius alone; drag and
  // power play no part.
  const float speed = CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
      mPhysics.Engine.RedLineRPM, gearBox.GearRatioFinal() * gearBox.GearRatio(gearBox.NumGears),
      mPhysics.TireData.WheelRadius);
  // Rounded up to whole miles per hour: 70 metres per second are about 156.6 and give 157.
  TheoreticalTopSpeedMPH = TruncateToInt(std::ceil(speed * PhysicsConstants::METRES_SEC_TO_MPH));
}

CarPhysicsSetupCreator::Stats CarPhysicsSetupCreator::CurrentStats() const {
  const CarPhysics& car = mPhysics;
  Stats stats;
  // Scaled by the ratio from InitialiseCarPhysics, so that the stats match the advertised
  // horsepower.
  stats.HP =
      RoundToInt(static_cast<float>(car.Engine.CalculatePeakHorsePower()) * car.HorsePowerDisplayRatio);
  stats.Weight = car.ChassisData.CosmeticMass;
  stats.Grip = car.TireData.TireGripMax;
  stats.EngineRevRate = car.EngineData.EngineRevRate;
  stats.AeroCoeff = car.ChassisData.DragCoefficient;
  stats.GearShiftTime = car.GearBoxData.ClutchDelay;
  stats.NitrousDuration = car.NitrousData.Duration;
  stats.NitrousHPBoost = car.NitrousData.HorsePowerIncrease;
  return stats;
}

void CarPhysicsSetupCreator::ApplySuperNitrous(float fraction) {
  // Zero leaves the engine and the wheels untouched; any other fraction switches on both the boost
  // and the extra grip.
  if (fraction == 0) return;
  mPhysics.Engine.SuperNitrousAvailable = true;
  mPhysics.Engine.SuperNitrousFactor = fraction;
  mPhysics.Wheels.SuperNitrousExtraGripAvailable = true;
}

void CarPhysicsSetupCreator::CalculatePerformanceIndex(const CarPerformanceIndexData& data, bool isHumanCar) {
  CarPerformanceIndexCalculator calculator(data, true);
  // The run uses mPhysics itself, so upgrades must be applied before this. The index can be read
  // only once the run is done.
  calculator.SetupCalculation(mPhysics, BaseRunCarPhysicsInTightLoop::kNoLimit, 0);
  calculator.DoInstantCalculation();
  SetPerformancePotentialStats(calculator, isHumanCar);
}

void CarPhysicsSetupCreator::SetPerformancePotentialStats(CarPerformanceIndexCalculator& calculator,
                                                          bool isHumanCar) {
  calculator.CalculatePerformanceIndex();
  SetCachedPerformancePotentialStats(calculator.PerformanceIndex);
  // Only the player's own run is reported, so that an opponent in the same model doesn't grade the
  // player's car.
  if (isHumanCar) PlayerCars::CarGraded(carInfo.Key, calculator.QuarterMileTime, calculator.PerformanceIndex);
}

// Takes an index that is already known, without a run, in place of the base index set by
// InitialiseCarPhysics.
void CarPhysicsSetupCreator::SetCachedPerformancePotentialStats(int perfIndex) {
  NewPerformanceIndex = perfIndex;
  mPhysics.CarTier = carInfo.BaseCarTier;
}
