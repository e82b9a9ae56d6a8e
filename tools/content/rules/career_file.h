// The career as people write it: content/events/Tier1.json and its neighbours. An event names the opponent's
// car and the time to beat; the upgrades that make the car run that time are found by driving it.
//
//   { "ID": 1104, "Driver": "Cass Doyle", "Car": "MiniCooperS", "Time": 15.4, "Cash": 900 }
#pragma once

#include "cars/car_info.h"
#include "content/written.h"
#include "engine/base/field_limits.h"
#include "race/race_event_data.h"

struct CareerEvent {
  Written<int> ID;
  TextId Name;         // crews have theirs already
  std::string Driver;  // of Drivers.json; without one, somebody who knows the car
  std::string Style;   // of Drivers.json, when the driver isn't listed there
  std::string Plate;
  std::string Car;
  Vector3 Paint{-1};  // red, green and blue, 0 to 255; below 0 for that of the car
  std::string Livery = "No Livery";
  float Time = 0;  // seconds, over the event's own distance
  int PP = 0;      // instead, where the opponent's car is picked at random
  int Levels = 0;  // daily battles: how many upgrades more than the player's car the opponent's has
  bool HalfMile = false;
  int Cash = 0, Gold = 0, XP = -1;
  Vector2 CashRange{0};  // instead of Cash: for the slowest and the fastest car of the tier

  RECORD(ID, Name, Driver, Style, Plate, Car, Paint, Livery, Time, PP, Levels, HalfMile, Cash, Gold, XP,
         CashRange)
};
LIMITS(CareerEvent, {"Paint", 0, 255}, {"Time", 0, 60}, {"PP", 0, 2000}, {"Levels", 0, 35},
       {"Cash CashRange", 0, 100e6}, {"Gold", 0, 1e6}, {"XP", -1, 1e6})

// Events that the player's car has to be fit for.
struct CareerGroup {
  std::string Name;          // TextId of the events that have none
  int Priority = 0;          // restriction events: -2 and below come first
  std::string Car;           // all opponents and the player drive it...
  std::string Manufacturer;  // ...or cars of this maker, by his id
  std::vector<RaceEventRestriction> Rules;
  std::vector<CareerEvent> Events;

  RECORD(Name, Priority, Car, Manufacturer, Rules, Events)
};

struct CareerTier {
  std::vector<CareerEvent> Crew;  // four members, then their boss three times
  CareerEvent BossChallenge;      // for his car
  std::vector<CareerEvent> Ladder;
  std::vector<CareerEvent> Regulation;  // easy, normal and hard
  std::vector<CareerEvent> DailyBattles;
  std::vector<CareerGroup> Restrictions, Cars, Manufacturers;

  RECORD(Crew, BossChallenge, Ladder, Regulation, DailyBattles, Restrictions, Cars, Manufacturers)
};

// How somebody drives, compared with a driver who knows the car and makes no mistakes that he could help.
struct DrivingStyle {
  float EarlyGearChange = 0;  // changes up so many RPM earlier
  RECORD(EarlyGearChange)
};
LIMITS(DrivingStyle, {"EarlyGearChange", -2000, 5000})

struct CareerDriver {
  Written<std::string> Name;
  std::string Style, Plate;
  RECORD(Name, Style, Plate)
};
