/*
 * Judges whether a car may enter an event, and words the rule for the player. The table kKinds has
 * a row for nearly every restriction type, with its test, its texts and its icon; Find picks the
 * row, and the methods of RaceEventRestriction read from it. CAR_TYRE and NOT_SET have no row and
 * keep no car out. DoesMeetRestrictionNaive stands apart: it has only a catalogue entry to go by
 * and repeats four of the tests in its own switch.
 */
#include "race/race_event_restriction.h"

#include <cmath>

#include "cars/car_database.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/physics/physics_constants.h"
#include "cars/player_cars.h"
#include "engine/base/log.h"
#include "texts/localisation_manager.h"

using Type = eRaceEventRestrictionType;
using Restriction = RaceEventRestriction;

// Rounded up before it is compared: a car of 3000.2 pounds counts as 3001, so it fails a maximum
// of 3000 and meets a minimum of 3001.
static int WeightInPounds(const CarPhysicsSetupCreator& car) {
  return static_cast<int>(std::ceil(car.New.Weight * PhysicsConstants::KGS_TO_POUNDS));
}
// Untranslated it is the text id, which is what Classes holds and must be compared with. The
// translated form is for display only.
static std::string TierOf(const CarPhysicsSetupCreator& car, bool translate) {
  return CarInfo::TierString(car.carInfo.BaseCarTier, translate);
}
// Works one way only: a rule for "X" admits "X" and "XBoss", but a rule for "XBoss" does not admit
// "X".
static bool IsModel(const std::string& key, const std::string& model) {
  return key == model || key == model + "Boss";
}
// The player's own car counts, whichever one is asked about.
static bool HasPlayerFinishedBody() {
  return PlayerCars::CurrentCarUpgradeSetup()->StatusOf(eUpgradeType::BODY).levelFitted ==
         CarUpgradeData::NUM_UPGRADE_LEVELS;
}

namespace {

// One row of the table. The rows are filled by position, so moving or inserting a member shifts
// the meaning of every row. Members with a default may be left off at the end, but a row with an
// icon and no description value has to write nullptr in between.
struct Kind {
  using Car = const CarPhysicsSetupCreator&;
  using Value = std::string (*)(const Restriction&, Car);

  Type RestrictionType;
  // True lets the car in, also for the rules that forbid something: those rows negate the flag of
  // the car.
  bool (*IsMet)(const Restriction&, Car);
  const char* Reason;  // why a car may not enter, with the value
  // Called without a null check when a car is refused, so a row with nothing to tell uses NoValue.
  Value ReasonValue;
  const char* Description = nullptr;  // with a value, too: the text's second
  // May be null, unlike ReasonValue: ToLocalisedString checks it first.
  std::string (*DescriptionValue)(const Restriction&) = nullptr;
  const char* Icon = "";
};

std::string NoValue(const Restriction&, Kind::Car) {
  return "";
}
// The car's own power, not the limit: with 250 hp against a minimum of 300 the text gets "250".
// The weight rows give the limit instead.
std::string PowerOfCar(const Restriction&, Kind::Car car) {
  return std::to_string(car.New.HP);
}

std::string Manufacturer(const Restriction& r) {
  return r.Manufacturer;
}
std::string Weight(const Restriction& r) {
  return std::to_string(r.Weight);
}
std::string Horsepower(const Restriction& r) {
  return std::to_string(r.Horsepower);
}
std::string DriveWheels(const Restriction& r) {
  return CarInfo::DriveWheelsString(r.DriveWheels, true);
}
std::string ShortName(const Restriction& r) {
  return CarDatabase::Instance().GetCarShortName(r.Model);
}
// Lets a function that needs only the restriction serve as a ReasonValue, which is passed the car
// as well. The function is a template argument because a plain function pointer cannot carry a
// captured one.
template <std::string (*Value)(const Restriction&)>
std::string Allowed(const Restriction& r, Kind::Car) {
  return Value(r);
}

// clang-format off
const Kind kKinds[] = {
  {Type::CAR_MANUFACTURER,
   [](const Restriction& r, Kind::Car car) { return car.carInfo.ManufacturerName == r.Manufacturer; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_MANUFACTURER", Allowed<Manufacturer>,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_MANUFACTURER", Manufacturer, "map_restriction_manufacturer"},
  {Type::CAR_CLASS,
   [](const Restriction& r, Kind::Car car) { return TierOf(car, false) != r.Classes; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARCLASS",
   [](const Restriction&, Kind::Car car) { return ToUpper(TierOf(car, true)); }},
  {Type::CAR_WEIGHT_MORE_THAN,
   [](const Restriction& r, Kind::Car car) { return WeightInPounds(car) >= r.Weight; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARTOOLIGHT", Allowed<Weight>,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_MIN_WEIGHT", Weight, "map_restriction_weight"},
  {Type::CAR_WEIGHT_LESS_THAN,
   [](const Restriction& r, Kind::Car car) { return WeightInPounds(car) <= r.Weight; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARTOOHEAVY", Allowed<Weight>,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_MAX_WEIGHT", Weight, "map_restriction_weight"},
  {Type::CAR_HORSEPOWER_MORE_THAN,
   [](const Restriction& r, Kind::Car car) { return car.New.HP >= r.Horsepower; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARTOOLOWHP", PowerOfCar,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_MIN_HORSEPOWER", Horsepower, "map_restriction_hp"},
  {Type::CAR_HORSEPOWER_LESS_THAN,
   [](const Restriction& r, Kind::Car car) { return car.New.HP <= r.Horsepower; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARTOOHIGHHP", PowerOfCar,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_MAX_HORSEPOWER", Horsepower, "map_restriction_hp"},
  {Type::CAR_CONCOURSE,
   [](const Restriction&, Kind::Car) { return HasPlayerFinishedBody(); },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CONCOURSE", Allowed<DriveWheels>,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_CONCOURSE", DriveWheels, "map_restriction_manufacturer"},
  {Type::CAR_MANUFACTURER_REGION, [](const Restriction&, Kind::Car) { return true; }, "", NoValue},
  {Type::CAR_MODEL,
   [](const Restriction& r, Kind::Car car) { return IsModel(car.carInfo.Key, r.Model); },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CARMODEL",
   [](const Restriction& r, Kind::Car) { return CarDatabase::Instance().GetCarNiceName(r.Model); },
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_RESTRICTION", ShortName, "map_restriction_manufacturer"},
  {Type::CAR_NO_UPGRADES_ALLOWED,
   [](const Restriction&, Kind::Car car) { return !car.HaveAnyUpgradesBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_UPGRADESBANNED", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_NO_CAR_UPGRADE_ALLOWED"},
  {Type::CAR_NO_NITROUS_ALLOWED,
   [](const Restriction&, Kind::Car car) { return !car.HasAnyNitrousUpgradeBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_NITROUSBANNED", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_NO_NITROUS_ALLOWED", nullptr, "map_restriction_nos_no"},
  {Type::CAR_NO_TURBO_ALLOWED,
   [](const Restriction&, Kind::Car car) { return !car.HasAnyTurboUpgradeBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_TURBOBANNED", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_NO_TURBO_ALLOWED"},
  {Type::CAR_NO_TYRES_ALLOWED,
   [](const Restriction&, Kind::Car car) { return !car.HasAnyTyreUpgradeBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_TYRESBANNED", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_NO_TIRE_ALLOWED", nullptr, "map_restriction_tires_no"},
  {Type::CAR_NITROUS_NEEDED,
   [](const Restriction&, Kind::Car car) { return car.HasAnyNitrousUpgradeBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_NITROUS", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_NITROUS_REQUIRED", nullptr, "map_restriction_nos"},
  {Type::CAR_TYRES_NEEDED,
   [](const Restriction&, Kind::Car car) { return car.HasAnyTyreUpgradeBeenFitted; },
   "TEXT_POPUPS_RACE_EVENT_INELIGIBLE_TYRES", NoValue,
   "TEXT_RACE_EVENT_RESTRICTION_TYPE_TIRE_REQUIRED", nullptr, "map_restriction_tires"},
};
// clang-format on

const Kind* Find(Type type) {
  for (const Kind& kind : kKinds)
    if (kind.RestrictionType == type) return &kind;
  // Callers must expect null, and each has its own answer to it.
  return nullptr;
}

}  // namespace

bool RaceEventRestriction::IsMetBy(const CarPhysicsSetupCreator& car) const {
  const Kind* kind = Find(RestrictionType);
  // A type without a row counts as met.
  return !kind || kind->IsMet(*this, car);
}

bool RaceEventRestriction::DoesMeetRestriction(const CarPhysicsSetupCreator& car, std::string& reason) const {
  const Kind* kind = Find(RestrictionType);
  // The car is let in here although the reason reads as a failure, so callers must go by the
  // returned value and not by the text.
  if (!kind) {
    LogError("Condition not implemented.");
    reason = LocalisationManager::Translate("TEXT_POPUPS_RACE_EVENT_INELIGIBLE_CONDITIONFAIL");
    return true;
  }
  const bool isMet = kind->IsMet(*this, car);
  // The value is only worked out for a refusal; a car that passes gets the same text whatever the
  // type.
  reason = isMet ? LocalisationManager::Translate("TEXT_POPUPS_RACE_EVENT_INELIGIBLE_ALLOK")
                 : LocalisationManager::Format(kind->Reason, kind->ReasonValue(*this, car));
  return isMet;
}

// The tests here have to stay in step with those of the same types in kKinds. The concourse case
// does not look at the given car at all, but at the body of the player's current one.
Restriction::RestrictionMet RaceEventRestriction::DoesMeetRestrictionNaive(const CarInfo& car) const {
  const auto answer = [](bool isMet) { return isMet ? RestrictionMet::TRUE : RestrictionMet::FALSE; };
  switch (RestrictionType) {
    case Type::CAR_MANUFACTURER:
      return answer(car.ManufacturerName == Manufacturer);
    case Type::CAR_CLASS:
      return answer(CarInfo::TierString(car.BaseCarTier, false) != Classes);
    case Type::CAR_CONCOURSE:
      return answer(HasPlayerFinishedBody());
    case Type::CAR_MODEL:
      return answer(IsModel(car.Key, Model));
    default:
      // Weight, power and fitted parts depend on the player's own car, so they cannot be answered
      // from a CarInfo. The region ends up here as well, though its row in the table admits every
      // car.
      return RestrictionMet::UNKNOWN;
  }
}

std::string RaceEventRestriction::ToLocalisedString() const {
  std::string text;
  // The first value of the text stays empty because descriptions use the second. Types without a
  // description, such as CAR_CLASS, fall through to the fixed English sentence, as does a text
  // that comes out empty.
  if (const Kind* kind = Find(RestrictionType); kind && kind->Description)
    text = LocalisationManager::Format(kind->Description, "",
                                       kind->DescriptionValue ? kind->DescriptionValue(*this) : "");
  return text.empty() ? "Unknown restriction present." : text;
}

const char* RaceEventRestriction::GetTextureName() const {
  // Has to come before Find, which knows no row for this type. It shares its icon with
  // CAR_TYRES_NEEDED.
  if (RestrictionType == Type::CAR_TYRE) return "map_restriction_tires";
  const Kind* kind = Find(RestrictionType);
  return kind ? kind->Icon : "";
}
