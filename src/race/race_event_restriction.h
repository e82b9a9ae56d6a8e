// What a car must be like to enter an event.
#pragma once

#include <string>

#include "cars/car_info.h"

class CarPhysicsSetupCreator;

ENUM(eRaceEventRestrictionType, CAR_MANUFACTURER, CAR_CLASS, CAR_WEIGHT_MORE_THAN, CAR_WEIGHT_LESS_THAN,
     CAR_HORSEPOWER_MORE_THAN, CAR_HORSEPOWER_LESS_THAN, CAR_CONCOURSE, CAR_MANUFACTURER_REGION, CAR_MODEL,
     CAR_TYRE, CAR_NO_UPGRADES_ALLOWED, CAR_NO_NITROUS_ALLOWED, CAR_NO_TURBO_ALLOWED, CAR_NO_TYRES_ALLOWED,
     CAR_NITROUS_NEEDED, CAR_TYRES_NEEDED, NOT_SET)

class RaceEventRestriction {
 public:
  CLASS_ENUM(RestrictionMet, TRUE, FALSE, UNKNOWN)

  eRaceEventRestrictionType RestrictionType = eRaceEventRestrictionType::CAR_MANUFACTURER;
  // Only what its type names.
  std::string Manufacturer;  // the name, not the id
  std::string Classes;       // the tier that is kept out, by its text id: "TEXT_TIER_1"
  int16_t Weight = 0;        // pounds
  int16_t Horsepower = 0;
  std::string Region;  // no car has one: whatever is named here, all may enter
  std::string Model;   // the key of a car, which lets its boss's car in, too
  eDriveType DriveWheels = eDriveType::FWD;

  RECORD(RestrictionType, Manufacturer, Classes, Weight, Horsepower, Region, Model, DriveWheels)

  bool IsMetBy(const CarPhysicsSetupCreator& car) const;
  // The reason is in the player's language, also when all is well.
  bool DoesMeetRestriction(const CarPhysicsSetupCreator& car, std::string& reason) const;
  // As far as the catalogue can tell, which knows nothing of upgrades.
  RestrictionMet DoesMeetRestrictionNaive(const CarInfo& car) const;

  std::string ToLocalisedString() const;
  const char* GetTextureName() const;  // the icon on the map; empty when there is none
};
