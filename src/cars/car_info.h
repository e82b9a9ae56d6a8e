// One car model of the catalogue: its names, its place in the game, and the data from which its physics is
// built.
#pragma once

#include <string>
#include <vector>

#include "cars/car_upgrade_data.h"
#include "cars/physics/chassis_data.h"
#include "cars/physics/e_car_tier.h"
#include "cars/physics/engine_data.h"
#include "cars/physics/gear_box_data.h"
#include "cars/physics/nitrous_data.h"
#include "cars/physics/tire_data.h"
#include "cars/predefined_upgrade_sets_data.h"

ENUM(eDriveType, FWD, RWD, AWD)

class CarInfo {
 public:
  std::string Key;
  std::string ManufacturerID = "Unbranded";
  std::string CategoryID;  // a second manufacturer under which the car is listed
  std::string CarEngineSound = "Dirty_V8";
  int CarNumberID = 0;
  std::string ManufacturerName = "FillIn";
  std::string DefaultLiveryBundleName;
  eDriveType DriveType = eDriveType::FWD;
  std::string ModelTemplateString;
  eCarTier BaseCarTier = eCarTier::TIER_1;
  int BasePerformanceIndex = 0;
  float DisplayCarWheelAngle = -22;
  int FlyWheelPower = 0;  // horsepower as shown
  bool IsAvailableInShowroomAndUpgrade = true;
  int CarUnlocksInSeason = 0;
  // Lines over the car's performance index: what mechanic and hired help add. Per cent, newtons, kilograms.
  float MechanicEngineFettleGraphSlope = 0, MechanicEngineFettleGraphIntercept = 0;
  float MechanicTyreGripFettleGraphSlope = 0, MechanicTyreGripFettleGraphIntercept = 0;
  float EngineConsumableEngineGraphSlope = 0, EngineConsumableEngineGraphIntercept = 0;
  float EngineConsumableTyreGraphSlope = 0, EngineConsumableTyreGraphIntercept = 0;
  float NitrousConsumableBodyGraphSlope = 0, NitrousConsumableBodyGraphIntercept = 0;
  float TyreConsumableEngineGraphSlope = 0, TyreConsumableEngineGraphIntercept = 0;
  float TyreConsumableTyreGraphSlope = 0, TyreConsumableTyreGraphIntercept = 0;
  int BaseRedlineRPM = 0;
  int OptimalLaunchRPM = 0;
  float TransmissionLoss = 0;  // per cent
  EngineData BaseEngineData;
  ChassisData BaseChassisData;
  GearBoxData BaseGearBoxData;
  TireData BaseTyreData;
  NitrousData BaseNitrousData;
  std::vector<CarUpgradeData> AvailableUpgradeData;  // each level of each kind
  std::vector<PredefinedUpgradeSetsData> PredefinedUpgradeSets;

  RECORD(Key, ManufacturerID, CategoryID, CarEngineSound, CarNumberID, ManufacturerName,
         DefaultLiveryBundleName, DriveType, ModelTemplateString, BaseCarTier, BasePerformanceIndex,
         DisplayCarWheelAngle, FlyWheelPower, IsAvailableInShowroomAndUpgrade, CarUnlocksInSeason,
         MechanicEngineFettleGraphSlope, MechanicEngineFettleGraphIntercept, MechanicTyreGripFettleGraphSlope,
         MechanicTyreGripFettleGraphIntercept, EngineConsumableEngineGraphSlope,
         EngineConsumableEngineGraphIntercept, EngineConsumableTyreGraphSlope,
         EngineConsumableTyreGraphIntercept, NitrousConsumableBodyGraphSlope,
         NitrousConsumableBodyGraphIntercept, TyreConsumableEngineGraphSlope,
         TyreConsumableEngineGraphIntercept, TyreConsumableTyreGraphSlope, TyreConsumableTyreGraphIntercept,
         BaseRedlineRPM, OptimalLaunchRPM, TransmissionLoss, BaseEngineData, BaseChassisData, BaseGearBoxData,
         BaseTyreData, BaseNitrousData, AvailableUpgradeData, PredefinedUpgradeSets)

  // The showroom sells these, and Derev-a-durad never gives those, whatever their records say. By key; set by
  // the owners of the two.
  static inline std::vector<std::string> ForceAllowedCars, DisallowedDerevaduradCars;

  TextId LongName() const { return "TEXT_CAR_" + Key + "_LONG"; }
  TextId MediumName() const { return "TEXT_CAR_" + Key + "_MEDIUM"; }
  TextId ShortName() const { return "TEXT_CAR_" + Key + "_SHORT"; }
  // Translated, or as text ids.
  static std::string TierString(eCarTier tier, bool translate);
  static std::string TierStringShort(eCarTier tier, bool translate);
  static std::string DriveWheelsString(eDriveType wheels, bool translate);

  // The asset id of a livery; a boss's car wears those of the ordinary model. Empty without a livery.
  static std::string LiveryAssetName(const std::string& car, const std::string& livery);
  std::string LiveryAssetName(const std::string& livery) const { return LiveryAssetName(Key, livery); }
  // By the livery's code. Another model's name may begin with this one's.
  static bool IsLiveryOf(const std::string& car, std::string_view liveryCode);

  // A loved car comes with upgrades, at a price of its own.
  int BuyPrice(bool wantLovedPrice) const;
  int GoldPrice(bool wantLovedPrice) const;
  bool IsAvailableToBuyInShowroom() const;
  bool IsAvailableToWinInDerevADurad() const;

  // Levels are counted from 1; null when the car has no such upgrade.
  const CarUpgradeData* Upgrade(eUpgradeType type, int level) const;
};
