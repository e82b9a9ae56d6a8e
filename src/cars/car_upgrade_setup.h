// The state of one car for the physics: what is fitted, and what mechanic and hired help add.
#pragma once

#include <string>

#include "cars/car_upgrade_status.h"

class CarInfo;

struct CarUpgradeSetup {
  std::string CarDBKey;
  CarUpgradeStatus::All UpgradeStatus{};  // by eUpgradeType
  // The mechanic's service: per cent of torque, and newtons for each driven tyre.
  bool IsFettled = false;
  float FettleEnginePercent = 0;
  int FettleTyreAdd = 0;
  // Hired help, in the same units; the nitrous one takes kilograms off while nitrous burns.
  bool EngineConsumableActive = false;
  bool TyreConsumableActive = false;
  bool NitrousConsumableActive = false;
  float EngConsumableEnginePercent = 0;
  int EngConsumableTyreAdd = 0;
  float TyreConsumableEnginePercent = 0;
  int TyreConsumableTyreAdd = 0;
  float NitConsumableBodyAdd = 0;
  bool ApplyTuning = false;

  static CarUpgradeSetup NullCarSetup() { return {}; }

  CarUpgradeStatus& StatusOf(eUpgradeType type) { return UpgradeStatus[static_cast<size_t>(type)]; }
  const CarUpgradeStatus& StatusOf(eUpgradeType type) const {
    return UpgradeStatus[static_cast<size_t>(type)];
  }
  void PickRandomUpgrades();
  // What hired help adds to a car that has this performance index.
  void SetupConsumableParams(const CarInfo& car, int ppIndex);
};
