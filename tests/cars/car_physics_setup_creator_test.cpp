/*
 * Checks how a car's record, its fitted upgrades and its hired help are put together into the
 * physics that drive it. The tests build a car, restart it with a setup and read the results from
 * the engine, tyres and nitrous. The upgrades have round values, so each expected number is the
 * base plus a simple sum. A restart begins from the record again, so nothing of the setup before
 * may remain.
 */
#include "cars/car_physics_setup_creator.h"

#include <gtest/gtest.h>

#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "engine/base/log.h"
#include "test_cars.h"

// Each level adds the same amount: 10 of torque over the whole curve, 20 RPM, half a second of
// nitrous or 300 of grip. Only the second nitrous level, stored as 1, is continuous. There are no
// BODY upgrades.
static CarInfo CarWithUpgrades() {
  CarInfo car = TestCar();
  for (const eUpgradeType type : {eUpgradeType::ENGINE, eUpgradeType::NITROUS, eUpgradeType::TYRES})
    for (int level = 0; level < 5; level++) {
      CarUpgradeData& upgrade = car.AvailableUpgradeData.emplace_back();
      upgrade.UpgradeType = type;
      upgrade.UpgradeLevel = level;
      if (type == eUpgradeType::ENGINE) {
        upgrade.AssignedFromDataTorqueCurve = Curve::Linear(0, 10, 1, 10);
        upgrade.ExtraRPMAvailable = 20;
      }
      if (type == eUpgradeType::NITROUS) {
        upgrade.NitrousTime = 0.5f;
        upgrade.IsNitrousContinuous = level == 1;
      }
      if (type == eUpgradeType::TYRES) upgrade.GripDifference = 300;
    }
  return car;
}

TEST(CarPhysicsSetup, AddsEveryLevelUpToTheFittedOne) {
  ReadyCar car(CarWithUpgrades());
  // Taken before the restart, so that PriorToUpgrade holds the plain car and New the upgraded one.
  car.Creator.SetStatsPriorToUpgrade();
  CarUpgradeSetup setup;
  setup.StatusOf(eUpgradeType::ENGINE).levelFitted = 3;
  setup.StatusOf(eUpgradeType::NITROUS).levelFitted = 2;
  car.Restart(setup);
  car.Creator.SetStatsAfterUpgrade();
  // Three engine levels on a base of 180: 180 + 3 * 10. The red line rises likewise by 3 * 20.
  EXPECT_FLOAT_EQ(car.Physics.Engine.TorqueCurve.EvaluateYValueAtNormalisedXValue(0), 210);
  EXPECT_EQ(car.Physics.Engine.RedLineRPM, 6660);
  // 1.5 seconds of the record and two levels of 0.5.
  EXPECT_EQ(car.Physics.NitrousData.Duration, 2.5f);
  EXPECT_TRUE(car.Physics.NitrousData.IsContinuous) << "the last nitrous level decides";
  EXPECT_TRUE(car.Creator.HasAnyNitrousUpgradeBeenFitted);
  EXPECT_FALSE(car.Creator.HasAnyTyreUpgradeBeenFitted);
  EXPECT_GT(car.Creator.New.HP, car.Creator.PriorToUpgrade.HP);
  EXPECT_EQ(car.Info.BaseNitrousData.Duration, 1.5f) << "the catalogue stays as it is";

  // A single level can be put on and taken off without a restart: 4600 + 300, and back to 4600.
  car.Creator.ApplyDeltaCarUpgrade(eUpgradeType::TYRES, 1);
  EXPECT_EQ(car.Physics.TireData.TireGripMax, 4900);
  car.Creator.ApplyNegativeDeltaCarUpgrade(eUpgradeType::TYRES, 1);
  EXPECT_EQ(car.Physics.TireData.TireGripMax, 4600);

  LogCapture log;
  // The car has no BODY upgrade to find, so the gap is logged and passed over.
  setup.StatusOf(eUpgradeType::BODY).levelFitted = 1;
  car.Restart(setup);
  EXPECT_TRUE(log.Contains("null car upgrade"));
  EXPECT_EQ(car.Physics.NitrousData.Duration, 2.5f) << "the other levels still count";
}

TEST(CarPhysicsSetup, AddsMechanicAndHiredHelp) {
  ReadyCar car;
  CarUpgradeSetup setup;
  setup.IsFettled = setup.EngineConsumableActive = setup.TyreConsumableActive = true;
  setup.FettleEnginePercent = 2, setup.FettleTyreAdd = 100;
  setup.EngConsumableEnginePercent = 3, setup.EngConsumableTyreAdd = 10;
  setup.TyreConsumableEnginePercent = 5, setup.TyreConsumableTyreAdd = 40;
  setup.NitConsumableBodyAdd = 50;  // not active
  car.Restart(setup);
  // The percentages are added up before they are applied: 2 + 3 + 5 gives 1.1. One after the other
  // they would give about 1.103.
  EXPECT_FLOAT_EQ(car.Physics.Engine.TorqueCurve.EvaluateYValueAtNormalisedXValue(0), 180 * 1.1f);
  // 100 + 10 + 40 is added for each of the two driven tyres.
  EXPECT_FLOAT_EQ(car.Physics.Wheels.GetTotalPoweredTyreForce(), 2 * (4600 + 150));
  EXPECT_EQ(car.Physics.ConsumableNitrousBodyFactor, 0);
  // Without a setup the help is gone again: it was never written into the record.
  car.Restart();
  EXPECT_FLOAT_EQ(car.Physics.Wheels.GetTotalPoweredTyreForce(), 2 * 4600);
}

TEST(CarPhysicsSetup, ShowsTheRecordsFigures) {
  CarInfo info = TestCar();
  info.BaseRedlineRPM = 7000;
  ReadyCar car(info);
  car.Creator.CalculateStockSetup();
  EXPECT_NEAR(car.Creator.New.HP, 330, 2);
  EXPECT_EQ(car.Creator.New.Weight, 1420) << "a car without a weight for show has its own";
  EXPECT_EQ(car.Creator.NewPerformanceIndex, 250);
}

// Six ratios and five speeds came with the block's own defaults.
TEST(CarPhysicsSetup, HasAChangeSpeedForEachGear) {
  CarInfo info = TestCar();
  info.BaseGearBoxData = {};
  ReadyCar car(info);
  // There is a speed for every ratio even before any is calculated, so the loop over the gears
  // can't run past the end.
  EXPECT_EQ(car.Physics.GearBox.CalculatedOptimalGearChangeMPHArray().size(), 6u);
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car.Physics);
  // The fifth speed must come from the calculation too.
  EXPECT_GT(car.Physics.GearBox.CalculatedOptimalGearChangeMPHArray()[4], 100);
}
