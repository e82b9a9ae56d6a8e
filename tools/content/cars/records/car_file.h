// A car as people write it in content/cars: the record's own fields where they are worth writing, short forms
// where they aren't, and everything worked out that can be. CompleteCar makes the whole record of it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cars/car_info.h"
#include "cars/physics/ai_driver_data.h"
#include "cars/trials/car_performance_index_data.h"
#include "engine/base/json.h"

struct CarRules;

struct Price {
  int Cash = 0, Gold = 0;
  RECORD(Cash, Gold)
};

struct CarFile : CarInfo {
  struct Names {
    std::string Long, Medium, Short;
    RECORD(Long, Medium, Short)
  };
  // What the last levels of all kinds come to together, as shares of the stock car's figures.
  struct UpgradeTotals {
    float Torque = 0.17f;  // of the highest torque: engine, turbo and intake
    int RPM = 400;         // on the red line
    float Weight = 0.06f;
    float Drag = 0.1f;
    float Grip = 0.12f;  // tyres that the engine can't spin bog down at the launch
    float ShiftTime = 0.5f;
    float NitrousPower = 0.85f;  // of the highest power
    float NitrousTime = 1.6f;    // seconds
    RECORD(Torque, RPM, Weight, Drag, Grip, ShiftTime, NitrousPower, NitrousTime)
  };
  struct Livery {
    std::string Name;
    ::Price Price;
    RECORD(Name, Price)
  };

  std::string From;  // the car file that this one starts from
  Names Name;
  ::Price Price, LovedPrice;  // without gold: what the cash is worth; loved: with the upgrades that it has
  float LaunchTemper = 0.3f;  // seconds that a launch costs with 400 revs too many or too few
  UpgradeTotals Upgrades;
  std::vector<Livery> Liveries;  // their pictures are named after them

  RECORD_FROM(CarInfo, From, Name, Price, LovedPrice, LaunchTemper, Upgrades, Liveries)

  std::vector<::Price> UpgradePrices;  // of each entry of AvailableUpgradeData
  AIDriverData Driver;                 // one who knows this car, and can be beaten in it
};

using CarMistakes = std::function<void(int line, const std::string& text)>;  // line 0: the file as a whole
using ReadCarJson = std::function<JsonValue(const std::string& key)>;        // another car's file

// Reads a file and whatever it starts from. Sections for the car's look and voice are left to others.
CarFile ReadCarFile(const std::string& key, const JsonValue& json, const ReadCarJson& readOther,
                    const CarMistakes& mistakes);
// Works out what the file leaves out: change speeds, upgrades with their prices, the launch, the performance
// index, upgrade sets by index.
void CompleteCar(CarFile& car, const CarPerformanceIndexData& ppData);
// The rules without which a race never ends, a car is sold free, or it is no pleasure to drive. `written` is the car as
// it was read, `car` the same one completed; the file tells the lines.
void CheckCar(const CarFile& written, const CarFile& car, const JsonValue& json, const CarRules& rules,
              const CarMistakes& mistakes);
