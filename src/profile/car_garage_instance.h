// One car as somebody owns, shows or races it: the model, its upgrades, its looks and its records.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "cars/car_upgrade_status.h"
#include "cars/physics/e_car_tier.h"
#include "profile/number_plate.h"

class CarInfo;

class CarGarageInstance {
 public:
  std::string CarDBKey;
  CarUpgradeStatus::All UpgradeStatus{};   // by eUpgradeType
  std::vector<std::string> OwnedLiveries;  // asset ids; their letter case doesn't matter
  int AppliedColourIndex = 0;
  int AppliedLiveryColorIndex = 0;
  std::string AppliedLiveryName;
  float BestQuarterMileTime = 0, BestHalfMileTime = 0;  // seconds; 0 when there is none
  float DistanceTravelled = 0;
  int RacesAttempted = 0, RacesWon = 0;
  int MoneySpentOnUpgrades = 0;
  int NumUpgradesBought = 0;
  float TopSpeedAttained = 0;  // mph
  int CustomCarNags = 0;
  ::NumberPlate NumberPlate;
  eCarTier CurrentTier = eCarTier::TIER_1;  // the model's when he got it; GetBaseCarTier is today's
  int CurrentPPIndex = 0;                   // with its upgrades
  float TightLoopQuarterMileTime = 0;       // as calculated; not stored
  float TightLoopQuarterMileTimeAdjust = 0;
  bool SportsUpgrade = false;
  int HighestLiveryStageSeen = 0, HighestPaintStageSeen = 0;

  CarGarageInstance() = default;
  explicit CarGarageInstance(std::string carDBKey) { SetupNewGarageInstance(std::move(carDBKey)); }
  // Stock, as it leaves the factory. Paint and records stay as they are.
  void SetupNewGarageInstance(std::string carDBKey);

  CarUpgradeStatus& StatusOf(eUpgradeType type) { return UpgradeStatus[static_cast<size_t>(type)]; }
  const CarUpgradeStatus& StatusOf(eUpgradeType type) const {
    return UpgradeStatus[static_cast<size_t>(type)];
  }

  void UpdatePPIndex();  // to that of the parts that are fitted now

  const ::CarInfo* CarInfo() const;  // the default car for an unknown key; null without a catalogue
  eCarTier GetBaseCarTier() const;
  bool IsBossCar() const { return CarDBKey.ends_with("Boss"); }

  bool HasLivery(std::string_view liveryName) const;
  void AddLivery(const std::string& liveryName);
  void RemoveLivery(std::string_view liveryName);

  // Body upgrades 1 to 4 open liveries and the fifth opens paint: is there something that the player has not
  // looked at?
  bool HasNewLiveries() const;
  bool HasNewPaint() const;
  bool HasNewLiveriesOrPaint() const { return HasNewLiveries() || HasNewPaint(); }
  void ClearNewLiveries() { HighestLiveryStageSeen = BodyLevel(); }
  void ClearNewPaint() { HighestPaintStageSeen = BodyLevel(); }

  void VisitFields(FieldVisitor& fields);

 private:
  int BodyLevel() const { return StatusOf(eUpgradeType::BODY).levelOwned; }
};

using CarGaragePtr = std::shared_ptr<CarGarageInstance>;
