/*
 * Writes records as labelled lines of text. Each ToString hands List a title and a row of labels
 * with values; curves and rows of numbers are first turned into text themselves and then go in as
 * a value like any other. A car's listing is its own fields, followed by its five blocks and then
 * its upgrades, each made by its own overload. Values appear as stored, except that the wheel
 * radius and the masses are converted for the reader, and most curve times lose their decimals.
 */
#include "cars/spare/car_listing.h"

#include "cars/car_upgrade_setup.h"
#include "cars/physics/driver_inputs.h"
#include "cars/physics/physics_constants.h"
#include "engine/base/maths.h"
#include "engine/base/text.h"

namespace {

// FormatValue lets one list mix texts, numbers and flags. Label and Unit are bare pointers, so
// they must outlive the call to List; string literals do.
struct Line {
  const char* Label;
  FormatValue Value;
  const char* Unit = "";
};

// The title is taken by value and grows into the result. It brings its own line breaks, and with
// an empty one the text starts at the first label. Each line ends with a break, so listings can be
// joined without anything between them.
std::string List(std::string title, std::initializer_list<Line> lines) {
  for (const Line& line : lines) title += line.Label + line.Value.ToString() + line.Unit + "\n";
  return title;
}

// Positions count from 0. A comma follows the last number, too, and an empty vector gives an empty
// text.
std::string ListFloats(const std::vector<float>& numbers) {
  std::string text;
  for (size_t i = 0; i < numbers.size(); i++) text += Format("[{0}] : {1}, ", i, numbers[i]);
  return text;
}

// In the pattern, 0 is a key's time without its decimals, 1 its value, 2 the exact time.
std::string ListCurve(const Curve& curve, const char* pattern) {
  // Starts with a line break so that the keys stand below their label. The patterns end with a
  // break of their own and List adds another, which leaves an empty line after a curve. A curve
  // without keys shows the heading alone.
  std::string text = "\n  Curve data : \n";
  for (const CurveKey& key : curve.Keys())
    text += Format(pattern, TruncateToInt(key.Time), key.Value, key.Time);
  return text;
}
// For curves over RPM, where decimals would only be noise: a key at 2500.7 is listed as 2500.
std::string ListTorque(const Curve& curve) {
  return ListCurve(curve, "      RPM : {0}   Torque : {1}\n");
}

}  // namespace

// ---- The blocks of a car

std::string ToString(const EngineData& engine) {
  return List("-----ENGINE DATA-----\n\n", {{"Main Torque Curve : ", ListTorque(engine.BaseTorqueCurve)},
                                            {"EngineRevRate : ", engine.EngineRevRate},
                                            {"RevLimiterTime : ", engine.RevLimiterTime}});
}

// The numbers in brackets are positions in the two vectors, counted from 0.
std::string ToString(const GearBoxData& gearBox) {
  return List("-----GEARBOX DATA-----\n\n",
              {{"GearRatios : ", ListFloats(gearBox.GearRatios)},
               {"DebugChangeGearAtMPH : ", ListFloats(gearBox.DebugChangeGearAtMPH)},
               {"FinalGearRatio : ", gearBox.FinalGearRatio},
               {"RPMToShiftAutomatic : ", gearBox.RPMToShiftAutomatic},
               {"ClutchDelay : ", gearBox.ClutchDelay},
               {"ClutchDelayFirstGear : ", gearBox.ClutchDelayFirstGear}});
}

// The radius is kept in metres: 0.3 is listed as about 11.8 inches. The grip curve takes the exact
// time, {2}, with three decimals, because its wheelspin can be a fraction: cut to a whole number,
// 0.2 and 0.8 would both read 0. The curve over RPM uses the shortened time.
std::string ToString(const TireData& tyres) {
  return List("-----TYRE DATA-----\n\n",
              {{"Wheel Radius : ", tyres.WheelRadius * PhysicsConstants::METRES_TO_INCHES, " inches"},
               {"RollingFrictionCoefficient : ", tyres.RollingFrictionCoefficient},
               {"RoadFrictionCoefficient : ", tyres.RoadFrictionCoefficient},
               {"TireGripMax : ", tyres.TireGripMax},
               {"FrontAxleDriven : ", tyres.FrontAxleDriven},
               {"RearAxleDriven : ", tyres.RearAxleDriven},
               {"WheelSpin vs Tyre Grip Curve : ",
                ListCurve(tyres.WheelSpinGripCurve,
                          "          Wheel Spin : {2:0.000}   Tyre Grip Multiplier : {1}\n")},
               {"RPM vs Extra Wheel Spin : ",
                ListCurve(tyres.RPMVsExtraWheelSpinCurve, "          RPM : {0}   Extra Spin : {1}\n")}});
}

// Both masses are kept in kilograms and shown in pounds: 1000 becomes about 2205. The other values
// are shown as stored, without a unit.
std::string ToString(const ChassisData& chassis) {
  return List(
      "-----CHASSIS DATA-----\n\n",
      {{"Mass : ", chassis.Mass * PhysicsConstants::KGS_TO_POUNDS, " pounds"},
       {"Cosmetic mass : ", chassis.CosmeticMass * PhysicsConstants::KGS_TO_POUNDS, " pounds"},
       {"DragCoefficient : ", chassis.DragCoefficient},
       {"Width : ", chassis.Width},
       {"Height : ", chassis.Height},
       {"LongitudinalBodyRollScaleFactor : ", chassis.LongitudinalBodyRollScaleFactor},
       {"LongitudinalBodyRollDamping : ", chassis.LongitudinalBodyRollDamping},
       {"LongitudinalBodyRollScaleDownWithSpeed : ", chassis.LongitudinalBodyRollScaleDownWithSpeed}});
}

std::string ToString(const NitrousData& nitrous) {
  return List("-----NITROUS DATA-----\n\n",
              {{"Duration : ", nitrous.Duration},
               {"HorsePowerIncrease : ", nitrous.HorsePowerIncrease},
               {"IsContinuous : ", nitrous.IsContinuous},
               {"SuperNitrousDuration : ", nitrous.SuperNitrousDuration},
               {"SuperNitrousHorsePowerIncrease : ", nitrous.SuperNitrousHorsePowerIncrease},
               {"SuperNitrousExtraTyreGrip : ", nitrous.SuperNitrousExtraTyreGrip}});
}

// ---- Cars and upgrades

std::string ToString(const CarInfo& car) {
  // Only the two numbers are written, with no sign between them: a slope of 2 and an intercept of
  // 3 read as 2x 3, which means 2x plus 3.
  const auto line = [](float slope, float intercept) { return Format("{0}x {1}", slope, intercept); };
  // The key is both the heading and the first value, so a listing can be told from the next when
  // several are logged in a row.
  std::string text = List(
      car.Key + "\n", {{"AssetDBID : ", car.Key},
                       {"Car ID : ", car.CarNumberID},
                       {"Long Name : ", car.LongName()},
                       {"Medium Name : ", car.MediumName()},
                       {"Short Name : ", car.ShortName()},
                       {"Manufacturer ID : ", car.ManufacturerID},
                       {"Category ID : ", car.CategoryID},
                       {"Manufacturer Name : ", car.ManufacturerName},
                       {"Default Livery Bundle Name : ", car.DefaultLiveryBundleName},
                       {"Drive Type : ", EnumName(car.DriveType)},
                       {"Model Template Name : ", car.ModelTemplateString},
                       {"Base Car Tier : ", CarInfo::TierString(car.BaseCarTier, true)},
                       {"Base Performance Index : ", car.BasePerformanceIndex},
                       {"Power At FlyWheel : ", car.FlyWheelPower},
                       {"Mechanic Engine Fettle line graph equation... y = ",
                        line(car.MechanicEngineFettleGraphSlope, car.MechanicEngineFettleGraphIntercept)},
                       {"Mechanic Tyre Grip line graph equation... y = ",
                        line(car.MechanicTyreGripFettleGraphSlope, car.MechanicTyreGripFettleGraphIntercept)},
                       {"Base Redline RPM: ", car.BaseRedlineRPM},
                       {"Optimal Launch RPM: ", car.OptimalLaunchRPM},
                       {"Transmission Loss Percent : ", car.TransmissionLoss}});
  // Each block opens with its own heading, and the text before it ends with a line break, so the
  // headings start on a fresh line.
  text += ToString(car.BaseEngineData) + ToString(car.BaseChassisData) + ToString(car.BaseGearBoxData) +
          ToString(car.BaseTyreData) + ToString(car.BaseNitrousData);
  // In the order in which the car holds them. A car without upgrades ends with its nitrous block.
  for (const CarUpgradeData& upgrade : car.AvailableUpgradeData) text += ToString(upgrade);
  return text;
}

std::string ToString(const CarUpgradeData& upgrade) {
  // An empty curve is listed as "None assigned" rather than as a heading with no keys below it, so
  // an upgrade that brings no torque is plain to see.
  const Curve& torque = upgrade.AssignedFromDataTorqueCurve;
  // The title carries the type and the level, which therefore have no lines of their own below.
  return List(Format("-----UPGRADES DATA-----\n\n{0} Stage {1}\n",
                     CarUpgradeData::UpgradeTypeStringShort(upgrade.UpgradeType), upgrade.UpgradeLevel),
              {{"Localisation Text ID : ", upgrade.UpgradeLocalisationTextID},
               {"AssetDatabaseID : ", upgrade.AssetDatabaseID},
               {"EngineRevRateDifference : ", upgrade.EngineRevRateDifference},
               {"NitrousTime : ", upgrade.NitrousTime},
               {"NitrousHPBoost: ", upgrade.NitrousHPBoost},
               {"IsNitrousContinuous: ", upgrade.IsNitrousContinuous},
               {"ExtraRPMAvailable: ", upgrade.ExtraRPMAvailable},
               {"Extra Torque Curve: ", torque.Empty() ? "None assigned" : ListTorque(torque)},
               {"DragCoeffDifference: ", upgrade.DragCoeffDifference},
               {"WeightDifference: ", upgrade.WeightDifference},
               {"GripDifference: ", upgrade.GripDifference},
               {"GearShiftTimeDifference: ", upgrade.GearShiftTimeDifference}});
}

// Shows the fitted levels only; the owned ones appear when a single CarUpgradeStatus is listed.
std::string ToString(const CarUpgradeSetup& setup) {
  const auto fitted = [&](eUpgradeType type) { return setup.StatusOf(type).levelFitted; };
  return List("", {{"CarDBKey : ", setup.CarDBKey},
                   {"TurboLevel : ", fitted(eUpgradeType::TURBO)},
                   {"EngineLevel : ", fitted(eUpgradeType::ENGINE)},
                   {"TyreLevel : ", fitted(eUpgradeType::TYRES)},
                   {"TransmissionLevel : ", fitted(eUpgradeType::TRANSMISSION)},
                   {"IntakeLevel: ", fitted(eUpgradeType::INTAKE)},
                   {"NitrousLevel: ", fitted(eUpgradeType::NITROUS)},
                   {"BodyLevel: ", fitted(eUpgradeType::BODY)},
                   {"ApplyTuning: ", setup.ApplyTuning},
                   {"IsFettled: ", setup.IsFettled},
                   {"FettleTyreAdd: ", setup.FettleTyreAdd},
                   {"FettleEnginePercent: ", setup.FettleEnginePercent}});
}

// Ends without a line break, unlike the listings above, so whoever joins several must put
// something between them.
std::string ToString(const CarUpgradeStatus& status) {
  return Format("Level Owned : {0}, Level Fitted : {1}", status.levelOwned, status.levelFitted);
}

// One line with its break, so that the inputs of successive steps can simply be strung together.
std::string ToString(const DriverInputs& inputs) {
  return Format("Throttle : {0} , GearUp : {1} , GearChangeDown : {2} , Nitrous : {3}\n", inputs.Throttle,
                inputs.GearChangeUp, inputs.GearChangeDown, inputs.Nitrous);
}

// ---- Offers of the mechanic

std::string ToString(const MechanicsData& mechanics) {
  const MechanicsData& all = mechanics;
  // Pointers into the argument, one row for each tier: three mechanics, then the lucky break. The
  // loop below takes a row apart by position, so this order decides which offer lands under which
  // heading.
  const MechanicData* const tiers[][4] = {
      {&all.Tier1Mechanic1, &all.Tier1Mechanic2, &all.Tier1Mechanic3, &all.Tier1LuckyBreak},
      {&all.Tier2Mechanic1, &all.Tier2Mechanic2, &all.Tier2Mechanic3, &all.Tier2LuckyBreak},
      {&all.Tier3Mechanic1, &all.Tier3Mechanic2, &all.Tier3Mechanic3, &all.Tier3LuckyBreak},
      {&all.Tier4Mechanic1, &all.Tier4Mechanic2, &all.Tier4Mechanic3, &all.Tier4LuckyBreak},
      {&all.Tier5Mechanic1, &all.Tier5Mechanic2, &all.Tier5Mechanic3, &all.Tier5LuckyBreak}};
  // Races first, then the cost: 5 races for 20 give 5,20.
  const auto offer = [](const MechanicData* data) {
    return Format("{0},{1}", data->AmountOfRaces, data->Cost);
  };
  // Two texts filled in one pass, so that the usual offers of all tiers come before the first
  // lucky break.
  std::string usual, lucky;
  int number = 1;
  for (const auto& [first, second, third, luckyBreak] : tiers) {
    usual += Format("Tier {0} : {1}...{2}...{3}\n", number, offer(first), offer(second), offer(third));
    // The number goes up here, in the last use within a tier. Raised in the line above, it would
    // give the lucky break the number of the next tier.
    lucky += Format("Tier {0}LB : {1}\n", number++, offer(luckyBreak));
  }
  return usual + lucky;
}
