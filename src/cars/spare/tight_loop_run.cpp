/*
 * Takes the figures of one car from a simulated run. StartRun turns the wanted levels into a
 * CarUpgradeSetup, drives a strip of its own with it, and copies times, power and top speed out of
 * the finished car into the public fields. The strip is local, so only those fields outlast a run.
 */
#include "cars/spare/tight_loop_run.h"

#include "cars/test_strip.h"

void TightLoopRun::ResetForNewCar() {
  tightLoopQMTime = tightLoopHMTime = kNotMeasured;
  // This is an input rather than a result: it goes into SetupConsumableParams, so it has to be set
  // again before StartRun if it matters.
  lastCalculatedPPIndex = 0;
}

void TightLoopRun::FillInUpgradeSetup(CarUpgradeSetup& setup) const {
  const TightLoopRunCarSetup& wanted = tightLoopCarSetup;
  const std::pair<eUpgradeType, float> levels[] = {
      {eUpgradeType::NITROUS, wanted.nitrousUpgradeLevel},   {eUpgradeType::BODY, wanted.bodyUpgradeLevel},
      {eUpgradeType::ENGINE, wanted.engineUpgradeLevel},     {eUpgradeType::TURBO, wanted.turboUpgradeLevel},
      {eUpgradeType::INTAKE, wanted.intakeUpgradeLevel},     {eUpgradeType::TYRES, wanted.tyresUpgradeLevel},
      {eUpgradeType::TRANSMISSION, wanted.transUpgradeLevel}};
  setup.CarDBKey = carInfo->Key;
  // The fraction is cut off, not rounded: 2.9 fits level 2.
  for (const auto& [type, level] : levels) setup.StatusOf(type).levelFitted = TruncateToInt(level);
  setup.EngineConsumableActive = wanted.engineConsumableActive;
  setup.TyreConsumableActive = wanted.tyreConsumableActive;
  setup.NitrousConsumableActive = wanted.nitrousConsumableActive;
  setup.SetupConsumableParams(*carInfo, lastCalculatedPPIndex);
}

float TightLoopRun::StartRun() {
  CarUpgradeSetup setup;
  FillInUpgradeSetup(setup);
  TestStrip strip(*carInfo);
  strip.SetUp(setup, 5 * PhysicsConstants::MILE_DISTANCE);  // far enough for its top speed
  // The returned time is left aside, because over more than a quarter mile it is that of the half
  // mile.
  strip.Drive();

  const CarPhysics& car = strip.Car;
  tightLoopQMTime = car.SpeedMileStoneTimer.QuarterMileTime();
  tightLoopHMTime = car.SpeedMileStoneTimer.HalfMileTime();
  timeTo60 = car.SpeedMileStoneTimer.TimeToReachMilestone()[0];
  timeTo100 = car.SpeedMileStoneTimer.TimeToReachMilestone()[1];
  minHP = car.Engine.HorsePowerAtIdle();
  maxHP = RoundToInt(static_cast<float>(car.Engine.CalculatePeakHorsePower()) * car.HorsePowerDisplayRatio);
  topSpeed = RoundToInt(car.MaxSpeedMPH);
  return tightLoopQMTime;
}
