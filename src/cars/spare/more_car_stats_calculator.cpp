// A car beside itself with a set of better parts.
// Would be used by a dealer's screen that offers a car with and without such a set.
#include "cars/car_rules.h"
#include "cars/car_stats_calculator.h"

CarUpgradeSetup CarStatsCalculator::CalculateStatsForSportsPackCars(const CarInfo& car,
                                                                    int basePerformanceIndex, int targetPP,
                                                                    UpgradeScreenCarStats& standardCar,
                                                                    UpgradeScreenCarStats& sportsPackCar,
                                                                    int& sportsPackNewPP) {
  // Takes the nearest set above or below the target. When the target is below the base index,
  // sportsPackNewPP becomes the base.
  CarUpgradeSetup setup = PredefinedUpgradeSetsData::InitialiseFromRequestedPPIndex(
      car, basePerformanceIndex, targetPP, sportsPackNewPP);
  // Kept in a member because OverrideStatsForSportsPackScreen reads its figures later.
  mSportsPackCar = std::make_shared<CarPhysicsSetupCreator>(car, Physics());
  mSportsPackCar->InitialiseCarPhysics(setup, CarRules::Current().CarGearLightData);
  // The two snapshots must stand on either side of ApplyCarUpgrades, or there is no before and
  // after to compare.
  mSportsPackCar->SetStatsPriorToUpgrade();
  mSportsPackCar->ApplyCarUpgrades(setup);
  mSportsPackCar->SetStatsAfterUpgrade();
  sportsPackCar = StatsOf(*mSportsPackCar, mSportsPackCar->NewPerformanceIndex);
  // The same figures for both cars; only the differences are cleared for the standard one.
  standardCar = sportsPackCar;
  standardCar.DeltaHP = standardCar.DeltaWeight = standardCar.DeltaGrip = standardCar.DeltaGearShiftTime = 0;
  return setup;
}

void CarStatsCalculator::OverrideStatsForSportsPackScreen(UpgradeScreenCarStats& standardCar,
                                                          UpgradeScreenCarStats& sportsPackCar,
                                                          const UpgradeScreenCarStats& baseStats) const {
  standardCar = sportsPackCar = baseStats;
  standardCar.DeltaHP = standardCar.DeltaWeight = standardCar.DeltaGrip = standardCar.DeltaGearShiftTime = 0;
  // Until CalculateStatsForSportsPackCars has run there is no pack, and its car keeps the base
  // figures, differences included.
  if (!mSportsPackCar) return;
  const CarPhysicsSetupCreator::Stats& pack = mSportsPackCar->New;
  sportsPackCar.DeltaHP = pack.HP - baseStats.CurrentHP;
  // Converted and rounded before subtracting, to match the whole pounds on screen: 1000 kg against
  // 2300 pounds gives 2205 - 2300 = -95.
  sportsPackCar.DeltaWeight =
      RoundToInt(pack.Weight * PhysicsConstants::KGS_TO_POUNDS) - baseStats.CurrentWeight;
  sportsPackCar.DeltaGrip = RoundToInt(pack.Grip - static_cast<float>(baseStats.CurrentGrip));
  // Seconds become milliseconds: 0.25 against 300 gives -50.
  sportsPackCar.DeltaGearShiftTime = RoundToInt(pack.GearShiftTime * 1000) - baseStats.CurrentGearShiftTime;
}

void CarStatsCalculator::CalculateSportsPackScreenPerformanceIndex() {
  StartPerformanceRun(0, 0);
}
