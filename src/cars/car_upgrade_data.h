// One level of one kind of upgrade for one car, and what it changes. Levels add up: the third one comes on
// top of the first and the second.
#pragma once

#include <memory>
#include <string>

#include "cars/physics/in_game_curve.h"
#include "engine/base/curve.h"
#include "engine/base/reflect.h"

ENUM(eUpgradeType, ENGINE, TURBO, INTAKE, NITROUS, BODY, TYRES, TRANSMISSION, NUM_UPGRADETYPES, NOT_SET)

class CarUpgradeData {
 public:
  static constexpr int NUM_UPGRADE_LEVELS = 5;
  static constexpr int NUM_UPGRADETYPES = static_cast<int>(eUpgradeType::NUM_UPGRADETYPES);

  std::string AssetDatabaseID;  // whose prices are the upgrade's
  TextId UpgradeLocalisationTextID;
  eUpgradeType UpgradeType = eUpgradeType::NOT_SET;
  int UpgradeLevel = -1;  // the first is 0
  float EngineRevRateDifference = 0;
  float NitrousTime = 0;     // seconds
  float NitrousHPBoost = 0;  // horsepower
  bool IsNitrousContinuous = false;
  int ExtraRPMAvailable = 0;          // on the red line
  Curve AssignedFromDataTorqueCurve;  // foot-pounds; spans the same share of the engine's curve, whatever its
                                      // keys say
  float DragCoeffDifference = 0;
  float WeightDifference = 0;         // kilograms
  float GripDifference = 0;           // newtons for each driven tyre
  float GearShiftTimeDifference = 0;  // seconds

  RECORD(AssetDatabaseID, UpgradeLocalisationTextID, UpgradeType, UpgradeLevel, EngineRevRateDifference,
         NitrousTime, NitrousHPBoost, IsNitrousContinuous, ExtraRPMAvailable, AssignedFromDataTorqueCurve,
         DragCoeffDifference, WeightDifference, GripDifference, GearShiftTimeDifference)

  int CostInCash() const;
  int GoldPrice() const;
  bool IsImportPart() const { return UpgradeLevel > 2; }
  // The torque difference as a table, made when it is first asked for; null when the upgrade has none.
  const InGameTorqueCurve* TorqueCurveDifference() const;

  static const char* UpgradeTypeString(eUpgradeType type);       // "ENGINE", the end of text ids
  static const char* UpgradeTypeStringShort(eUpgradeType type);  // "eng"

 private:
  mutable std::shared_ptr<const InGameTorqueCurve> mTorqueCurveDifference;
};
