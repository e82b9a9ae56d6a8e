// Cars as text, for whoever looks for a mistake in their data: all that a record says, line by line, and a
// hash that tells whether two records are the same.
//
//   Log(ToString(*car));
//   if (Hash(*car) != Hash(*other)) ...
//
// Would be used by whoever looks for a mistake in the data of cars, from the debug menu or a test.
#pragma once

#include "cars/car_info.h"
#include "cars/currency_data.h"
#include "engine/base/digest.h"
#include "engine/base/json_record.h"

struct CarUpgradeSetup;
struct CarUpgradeStatus;
struct DriverInputs;

std::string ToString(const CarInfo& car);  // with its blocks and upgrades
std::string ToString(const CarUpgradeData& upgrade);
std::string ToString(const CarUpgradeSetup& setup);
std::string ToString(const CarUpgradeStatus& status);
std::string ToString(const DriverInputs& inputs);
std::string ToString(const MechanicsData& mechanics);

std::string ToString(const EngineData& engine);
std::string ToString(const GearBoxData& gearBox);
std::string ToString(const TireData& tyres);
std::string ToString(const ChassisData& chassis);
std::string ToString(const NitrousData& nitrous);

// Of a car, an upgrade, or one of a car's blocks.
template <class Record>
std::string Hash(const Record& record) {
  return ToBase64(Sha1(WriteRecord(record).ToString()));
}
