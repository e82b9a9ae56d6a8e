#include "content/cars/records/car_file.h"

#include <algorithm>

#include "cars/car_upgrade_setup.h"
#include "cars/test_strip.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "engine/base/field_limits.h"
#include "engine/base/json_record.h"
#include "engine/base/text.h"

// ---- What a car may have

// Curves have RPM on one axis, and what goes with it on the other.
LIMITS(EngineData, {"BaseTorqueCurve", 0, 20000}, {"EngineRevRate", 500, 20000}, {"RevLimiterTime", 0.01, 1})
LIMITS(ChassisData, {"Mass", 300, 5000}, {"CosmeticMass", 0, 5000}, {"DragCoefficient", 0.1, 1.2},
       {"Width", 1.2, 2.4}, {"Height", 0.85, 2.2}, {"LongitudinalBodyRollScaleFactor", 0, 2},
       {"LongitudinalBodyRollDamping", 0, 1}, {"LongitudinalBodyRollScaleDownWithSpeed", 1, 1000})
LIMITS(GearBoxData, {"GearRatios", 0.3, 8}, {"FinalGearRatio", 1, 12}, {"DebugChangeGearAtMPH", 0, 500},
       {"RPMToShiftAutomatic", 1000, 20000}, {"ClutchDelay ClutchDelayFirstGear", 0.01, 2})
LIMITS(TireData, {"WheelRadius", 0.2, 0.5}, {"RollingFrictionCoefficient", 0, 0.2},
       {"RoadFrictionCoefficient", 0.1, 3}, {"TireGripMax", 500, 50000}, {"WheelSpinGripCurve", -10, 100},
       {"RPMVsExtraWheelSpinCurve", 0, 20000})
LIMITS(NitrousData, {"Duration SuperNitrousDuration", 0, 60},
       {"HorsePowerIncrease SuperNitrousHorsePowerIncrease", 0, 5000},
       {"SuperNitrousExtraTyreGrip", 0, 50000})
LIMITS(Price, {"Cash", 0, 100e6}, {"Gold", 0, 1e6})
using UpgradeTotals = CarFile::UpgradeTotals;
LIMITS(UpgradeTotals, {"Torque Grip NitrousPower", 0, 3}, {"Weight Drag ShiftTime", 0, 0.9}, {"RPM", 0, 3000},
       {"NitrousTime", 0, 20})
LIMITS(CarFile, {"LaunchTemper", 0.15, 0.45}, {"BaseRedlineRPM OptimalLaunchRPM", 0, 20000},
       {"TransmissionLoss", 0, 60}, {"FlyWheelPower BasePerformanceIndex", 0, 5000})

// ---- Reading

static const JsonDict& ObjectIn(const JsonValue& json) {
  static const JsonDict kNone;
  const JsonDictPtr* object = json.As<JsonDictPtr>();
  return object ? **object : kNone;
}

CarFile ReadCarFile(const std::string& key, const JsonValue& json, const ReadCarJson& readOther,
                    const CarMistakes& mistakes) {
  CarFile car;
  car.BaseNitrousData.Duration = car.BaseNitrousData.HorsePowerIncrease = 0;  // a stock car has no bottle
  const JsonDict& fields = ObjectIn(json);
  if (const JsonValue* from = fields.Find("From")) {
    const std::string* other = from->As<std::string>();
    if (!other || *other == key || ObjectIn(readOther(*other)).ContainsKey("From"))
      mistakes(from->Line(), "this must be the key of a car that doesn't start from another one");
    else
      car = ReadCarFile(*other, readOther(*other), readOther, [](int, const std::string&) {});
  }
  ReadRecord(fields, car, [&](const JsonProblem& problem) {
    if (problem.Field != "Body" && problem.Field != "Sound")
      mistakes(problem.Line, problem.Field + ": " + problem.Text);
  });
  car.Key = car.ModelTemplateString = key;
  return car;
}

// ---- Completing

namespace {

constexpr int kTypes = CarUpgradeData::NUM_UPGRADETYPES;
constexpr int kLevels = CarUpgradeData::NUM_UPGRADE_LEVELS;
// How much of a kind's total each level brings, and what it costs as a share of the car.
constexpr float kLevelShares[kLevels] = {0.16f, 0.18f, 0.2f, 0.22f, 0.24f};
constexpr float kLevelPrices[kLevels] = {0.03f, 0.036f, 0.042f, 0.048f, 0.054f};

// The kinds, by eUpgradeType. The torque of each is spread over the engine's range in its own way.
struct UpgradeKind {
  float Price;
  float Torque = 0;  // share of the total torque
  float AtIdle = 0, AtMiddle = 0, AtEnd = 0;
};
constexpr UpgradeKind kKinds[kTypes] = {
    {0.7f, 0.32f, 0.6f, 1, 0.95f},  // engine: more of everything, and more revs
    {0.42f, 0.4f, 0.3f, 0.9f, 1},   // turbo: late
    {0.28f, 0.28f, 0.6f, 0.9f, 1},  // intake
    {1.1f},                         // nitrous
    {1.05f},                        // body
    {0.9f},                         // tyres
    {0.4f},                         // transmission
};

// Gold grows more slowly than cash: large sums are better paid in gold.
int GoldFor(int cash) {
  return std::max(1, RoundToInt(0.05f * std::pow(static_cast<float>(cash), 0.66f)));
}

// Two figures are enough for a price.
int NicePrice(float cash) {
  const float step = std::pow(10.0f, std::floor(std::log10(std::fmax(cash, 10.0f))) - 1.0f);
  return std::max(10, RoundToInt(Round(cash / step) * step));
}

void FillPrice(Price& price) {
  if (price.Gold == 0 && price.Cash > 0) price.Gold = GoldFor(price.Cash);
}

float HighestTorque(const Curve& curve) {
  float highest = 0;
  for (const CurveKey& key : curve.Keys()) highest = std::max(highest, key.Value);
  return highest;
}

// Smoothly through three values, evenly spaced.
Curve ThreePoints(float from, float to, float a, float b, float c) {
  const float half = (to - from) / 2;
  return Curve({{from, a, (b - a) / half, (b - a) / half},
                {from + half, b, (c - a) / (to - from), (c - a) / (to - from)},
                {to, c, (c - b) / half, (c - b) / half}});
}

CarUpgradeData MakeUpgrade(const CarFile& car, eUpgradeType type, int level, int horsePower) {
  const UpgradeKind& kind = kKinds[static_cast<size_t>(type)];
  const CarFile::UpgradeTotals& totals = car.Upgrades;
  const float share = kLevelShares[level];
  CarUpgradeData upgrade;
  upgrade.UpgradeType = type;
  upgrade.UpgradeLevel = level;
  const std::string name = CarUpgradeData::UpgradeTypeStringShort(type);
  upgrade.AssetDatabaseID = Format("{0}_{1}_{2}", ToLower(car.Key), name, level + 1);
  upgrade.UpgradeLocalisationTextID =
      Format("TEXT_UPGRADE_PART_{0}_{1}", CarUpgradeData::UpgradeTypeString(type), level + 1);
  if (kind.Torque > 0) {
    const Curve& curve = car.BaseEngineData.BaseTorqueCurve;
    const float torque = HighestTorque(curve) * totals.Torque * kind.Torque * share;
    upgrade.AssignedFromDataTorqueCurve =
        ThreePoints(curve.Keys().front().Time, curve.LastTime(), torque * kind.AtIdle, torque * kind.AtMiddle,
                    torque * kind.AtEnd);
  }
  switch (type) {
    case eUpgradeType::ENGINE:
      upgrade.ExtraRPMAvailable = totals.RPM / kLevels;
      break;
    case eUpgradeType::INTAKE:
      upgrade.EngineRevRateDifference = car.BaseEngineData.EngineRevRate * 0.2f * share;
      break;
    case eUpgradeType::BODY:
      upgrade.WeightDifference = -car.BaseChassisData.Mass * totals.Weight * share;
      upgrade.DragCoeffDifference = -car.BaseChassisData.DragCoefficient * totals.Drag * share;
      break;
    case eUpgradeType::TYRES:
      upgrade.GripDifference = car.BaseTyreData.TireGripMax * totals.Grip * share;
      break;
    case eUpgradeType::TRANSMISSION:
      upgrade.GearShiftTimeDifference = -car.BaseGearBoxData.ClutchDelay * totals.ShiftTime * share;
      break;
    case eUpgradeType::NITROUS: {
      const float bottle = level == 0 ? 0.5f : 0.125f;  // the first one has to be felt
      upgrade.NitrousHPBoost = static_cast<float>(horsePower) * totals.NitrousPower * bottle;
      upgrade.NitrousTime = totals.NitrousTime * bottle;
      break;
    }
    default:
      break;
  }
  return upgrade;
}

void MakeUpgrades(CarFile& car, int horsePower) {
  for (int type = 0; type < kTypes; type++)
    for (int level = 0; level < kLevels; level++)
      car.AvailableUpgradeData.push_back(
          MakeUpgrade(car, static_cast<eUpgradeType>(type), level, horsePower));
}

// The lowest engine speed whose launch is as good as any, with some room to either side: lower, the engine
// bogs down.
int FindOptimalLaunchRPM(TestStrip& strip) {
  const Engine& engine = strip.Car.Engine;
  constexpr int kStep = 50, kRoom = 4;
  std::vector<float> times;
  for (float rpm = engine.IdleRPM; rpm < engine.RedLineRPM * 0.7f; rpm += kStep)
    times.push_back(strip.DriveFrom(rpm));
  std::vector<float> worst;
  for (size_t i = kRoom; i + kRoom < times.size(); i++)
    worst.push_back(std::max({times[i - kRoom], times[i], times[i + kRoom]}));
  if (worst.empty()) return RoundToInt((engine.IdleRPM + engine.RedLineRPM) / 2);
  const float good = *std::ranges::min_element(worst) + 0.01f;
  const auto place = std::ranges::find_if(worst, [good](float time) { return time <= good; }) - worst.begin();
  return RoundToInt(engine.IdleRPM) + kStep * (kRoom + static_cast<int>(place));
}

// Good tyres let an engine bog down. Even the slowest launch without extra wheelspin, which would keep the revs up, must
// clear that.
void RaiseLaunchAboveBogging(CarFile& car, TestStrip& strip, const CarUpgradeSetup& setup) {
  constexpr int kStep = 50;
  constexpr float kBogs = 0.15f;  // seconds lost
  constexpr float kBelow = 250;
  strip.SetUp(setup);
  const float most = strip.Car.Engine.RedLineRPM - kBelow;
  float unbogged = TestStrip::kNever;
  for (auto rpm = static_cast<float>(car.OptimalLaunchRPM); rpm < most; rpm += 4 * kStep)
    unbogged = std::min(unbogged, strip.DriveFrom(rpm));
  for (int rpm = car.OptimalLaunchRPM; static_cast<float>(rpm) < most; rpm += kStep)
    if (strip.DriveFrom(static_cast<float>(rpm) - kBelow) < unbogged + kBogs) {
      car.OptimalLaunchRPM = rpm;
      return;
    }
}

// What a race for high stakes allows.
void CompleteSuperNitrous(CarFile& car, int horsePower) {
  NitrousData& nitrous = car.BaseNitrousData;
  if (nitrous.SuperNitrousDuration > 0) return;
  nitrous.SuperNitrousDuration = 3.5f;
  nitrous.SuperNitrousHorsePowerIncrease = Round(static_cast<float>(horsePower) * 0.6f);
  nitrous.SuperNitrousExtraTyreGrip = Round(car.BaseTyreData.TireGripMax * 0.3f);
}

// Up to this spin it costs nothing, so nitrous after a good launch does no harm when it is fired too early.
constexpr float kHarmlessSpin = 3.2f, kMostSpin = 40;

// Beyond the harmless spin the grip falls so slowly that nitrous, which adds to the spin of a bad launch, costs less than it
// brings.
Curve GripOfSpinningWheels() {
  constexpr float kGrip = 0.94f, kLeastGrip = 0.6f;
  constexpr float kFall = (kLeastGrip - kGrip) / (kMostSpin - kHarmlessSpin);
  return Curve({{0, kGrip}, {kHarmlessSpin, kGrip, 0, kFall}, {kMostSpin, kLeastGrip, kFall, 0}});
}

// No extra wheelspin around the best launch. Outside, each rev makes a launch a little worse: it costs a fifth of the car's
// temper at first, all of it from 400 revs on, and a little more down to idle and up to the red line. Where an engine
// would just bog down, the slipping clutch keeps up its few revs.
void FindLaunchPenalty(CarFile& car, TestStrip& strip) {
  constexpr float kFree = 90;         // revs off
  constexpr float kLeastSpin = 2.5f;  // its own spin comes on top
  const Curve& torque = car.BaseEngineData.BaseTorqueCurve;
  const float idle = torque.Keys().front().Time, end = torque.LastTime();
  const auto best = static_cast<float>(car.OptimalLaunchRPM);
  // The car model reads the curve by samples: between the last free one and the next it isn't free.
  const float sample = (end - idle) / 99, free = kFree + sample;
  const struct {
    float RevsOff, Cost;  // the latter in shares of the temper
  } kSteps[] = {{free + sample, 0.2f}, {400, 1}, {800, 1.1f}, {1500, 1.2f}, {2500, 1.3f}, {end, 1.3f}};

  Curve& penalty = car.BaseTyreData.RPMVsExtraWheelSpinCurve;
  penalty = Curve({{idle, 0}, {end, 0}});
  strip.SetUp();
  const float bestTime = strip.Drive();
  const auto spinThatCosts = [&](float seconds, float rpm) {
    float least = kLeastSpin, most = kMostSpin;
    for (int i = 0; i < 10; i++) {
      const float spin = (least + most) / 2;
      penalty = Curve({{idle, spin}, {end, spin}});
      strip.SetUp();
      (strip.DriveFrom(std::min(rpm, strip.Car.Engine.RedLineRPM)) - bestTime > seconds ? most : least) =
          spin;
    }
    return least;
  };
  std::vector<CurveKey> keys = {{std::max(best - free, idle), 0}, {std::min(best + free, end), 0}};
  for (const auto& step : kSteps) {
    const auto keyAt = [&](float rpm) {
      return CurveKey{rpm, spinThatCosts(step.Cost * car.LaunchTemper, rpm)};
    };
    if (keys.front().Time > idle) keys.insert(keys.begin(), keyAt(std::max(best - step.RevsOff, idle)));
    if (keys.back().Time < end) keys.push_back(keyAt(std::min(best + step.RevsOff, end)));
  }
  penalty = Curve(keys);
  strip.SetUp();
}

void CompleteLaunch(CarFile& car, TestStrip& strip) {
  if (car.OptimalLaunchRPM == 0) {
    // Better tyres want more revs, and the best launch must not bog down on them.
    CarUpgradeSetup loved;
    CarUpgradeStatus::SetupLovedCarUpgrades(loved.UpgradeStatus);
    strip.SetUp(loved);
    car.OptimalLaunchRPM = FindOptimalLaunchRPM(strip);
    CarUpgradeSetup tyres, full;
    tyres.StatusOf(eUpgradeType::TYRES).levelFitted = kLevels;
    full.UpgradeStatus.fill({kLevels, kLevels});
    for (const CarUpgradeSetup& setup : {tyres, full}) RaiseLaunchAboveBogging(car, strip, setup);
  }
  if (car.BaseTyreData.RPMVsExtraWheelSpinCurve.Empty()) FindLaunchPenalty(car, strip);
}

void CompleteChangeSpeeds(CarFile& car, TestStrip& strip) {
  std::vector<float>& speeds = car.BaseGearBoxData.DebugChangeGearAtMPH;
  if (std::ranges::any_of(speeds, [](float speed) { return speed != 0; })) return;
  strip.SetUp();
  const GearBox& gearBox = strip.Car.GearBox;
  speeds = gearBox.CalculatedOptimalGearChangeMPHArray();
  // The last gear is never left; its speed only has to be a possible one.
  speeds.back() =
      PhysicsConstants::METRES_SEC_TO_MPH *
      CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
          strip.Car.Engine.RedLineRPM - 15, gearBox.GearRatio(gearBox.NumGears) * gearBox.GearRatioFinal(),
          car.BaseTyreData.WheelRadius);
}

int IndexOf(const CarPerformanceIndexData& ppData, float quarterMileTime) {
  int index;
  CarPerformanceIndexCalculator::CalculatePerformanceIndex(ppData, quarterMileTime, index);
  return index;
}

// One upgrade after the other, so that there is a set for every index an event may ask for.
void MakeUpgradeSets(CarFile& car, const CarPerformanceIndexData& ppData, TestStrip& strip) {
  static constexpr eUpgradeType kOrder[kTypes] = {
      eUpgradeType::TYRES, eUpgradeType::ENGINE,       eUpgradeType::BODY,   eUpgradeType::INTAKE,
      eUpgradeType::TURBO, eUpgradeType::TRANSMISSION, eUpgradeType::NITROUS};
  CarUpgradeSetup setup;
  int last = car.BasePerformanceIndex;
  for (int i = 0; i < kTypes * kLevels; i++) {
    setup.StatusOf(kOrder[i % kTypes]).levelFitted++;
    strip.SetUp(setup);
    const int index = IndexOf(ppData, strip.Drive());
    if (index <= last) continue;
    last = index;
    car.PredefinedUpgradeSets.emplace_back().SetFromUpgradeSetup(index, setup);
  }
}

// Somebody who drives this car as most players do, and never so well that a perfect race could be lost: he changes up too
// early. While his wheels spin, the engine stays near the revs of his launch; if he changed up at those, he would leave
// one gear after the other.
void MakeDriver(CarFile& car, TestStrip& strip) {
  constexpr float kLead = 0.3f;  // seconds; a quarter of one is promised
  constexpr float kAboveLaunch = 400;
  CarUpgradeSetup loved, full;
  CarUpgradeStatus::SetupLovedCarUpgrades(loved.UpgradeStatus);
  full.UpgradeStatus.fill({kLevels, kLevels});
  AIDriverData& driver = car.Driver;
  driver = {.AIDriverDBKey = "CarSpecificDriver_" + car.Key,
            .TargetLaunchRPM = static_cast<float>(car.OptimalLaunchRPM) - 10,
            .LaunchRPMVariation = 10,
            .FirstGearLimitChangeUpPercent = 60};
  const auto isBeatable = [&] {
    return std::ranges::all_of(std::initializer_list<CarUpgradeSetup>{{}, loved, full},
                               [&](const CarUpgradeSetup& setup) {
                                 strip.SetUp(setup);
                                 return strip.Drive(driver) > strip.Drive() + kLead;
                               });
  };
  strip.SetUp();
  const float earliest = strip.Car.Engine.PeakPowerRPM(0.01f, false) - driver.TargetLaunchRPM - kAboveLaunch;
  for (float early = 0; early <= earliest; early += 100) {
    driver.RPMFromPeakPowerAtGearChange = early;
    if (isBeatable()) return;
  }
}

// What the mechanic and hired help add: per cent of torque, newtons for each driven tyre, and kilograms that
// are left behind while nitrous burns. The same at every performance index.
void CompleteHelp(CarFile& car) {
  const float grip = car.BaseTyreData.TireGripMax;
  const struct {
    float& Slope;
    float& Intercept;
    float Value;
  } lines[] = {
      {car.MechanicEngineFettleGraphSlope, car.MechanicEngineFettleGraphIntercept, 2},
      {car.MechanicTyreGripFettleGraphSlope, car.MechanicTyreGripFettleGraphIntercept, grip * 0.02f},
      {car.EngineConsumableEngineGraphSlope, car.EngineConsumableEngineGraphIntercept, 4},
      {car.EngineConsumableTyreGraphSlope, car.EngineConsumableTyreGraphIntercept, grip * 0.02f},
      {car.TyreConsumableEngineGraphSlope, car.TyreConsumableEngineGraphIntercept, 1},
      {car.TyreConsumableTyreGraphSlope, car.TyreConsumableTyreGraphIntercept, grip * 0.05f},
      {car.NitrousConsumableBodyGraphSlope, car.NitrousConsumableBodyGraphIntercept,
       car.BaseChassisData.Mass * 0.05f},
  };
  for (const auto& line : lines)
    if (line.Slope == 0 && line.Intercept == 0) line.Intercept = Round(line.Value);
}

void CompletePrices(CarFile& car) {
  constexpr int kCashForOneGold = 1000;  // where a car is sold for gold only
  const int worth = car.Price.Cash > 0 ? car.Price.Cash : car.Price.Gold * kCashForOneGold;
  int loved = worth;
  for (const CarUpgradeData& upgrade : car.AvailableUpgradeData) {
    const auto type = static_cast<size_t>(upgrade.UpgradeType),
               level = static_cast<size_t>(upgrade.UpgradeLevel);
    Price& price = car.UpgradePrices.emplace_back();
    if (worth > 0 && type < kTypes && level < kLevels)
      price.Cash = NicePrice(static_cast<float>(worth) * kKinds[type].Price * kLevelPrices[level]);
    FillPrice(price);
    if (upgrade.UpgradeLevel < CarUpgradeStatus::LovedLevel(upgrade.UpgradeType)) loved += price.Cash;
  }
  if (car.LovedPrice.Cash == 0 && car.LovedPrice.Gold == 0)
    car.LovedPrice.Cash = NicePrice(static_cast<float>(loved));
  FillPrice(car.Price);
  FillPrice(car.LovedPrice);
  // A beginner is given a livery that has no price in gold.
  for (size_t i = car.BaseCarTier == eCarTier::TIER_1 ? 1 : 0; i < car.Liveries.size(); ++i)
    FillPrice(car.Liveries[i].Price);
}

}  // namespace

void CompleteCar(CarFile& car, const CarPerformanceIndexData& ppData) {
  const Curve& torque = car.BaseEngineData.BaseTorqueCurve;
  if (torque.Empty() || car.BaseGearBoxData.GearRatios.empty()) return;  // CheckCar says so
  if (car.BaseRedlineRPM == 0) car.BaseRedlineRPM = RoundToInt(torque.LastTime()) - car.Upgrades.RPM;
  TireData& tyres = car.BaseTyreData;
  tyres.FrontAxleDriven = car.DriveType != eDriveType::RWD;
  tyres.RearAxleDriven = car.DriveType != eDriveType::FWD;
  if (tyres.WheelSpinGripCurve.Empty()) tyres.WheelSpinGripCurve = GripOfSpinningWheels();

  TestStrip strip(car);
  strip.SetUp();
  const int horsePower = strip.Car.Engine.TruePeakHorsePower();
  if (car.FlyWheelPower == 0) car.FlyWheelPower = horsePower;
  if (car.AvailableUpgradeData.empty()) MakeUpgrades(car, horsePower);
  CompleteSuperNitrous(car, horsePower);
  CompleteLaunch(car, strip);
  CompleteChangeSpeeds(car, strip);
  strip.SetUp();
  if (car.BasePerformanceIndex == 0) car.BasePerformanceIndex = IndexOf(ppData, strip.Drive());
  if (car.PredefinedUpgradeSets.empty()) MakeUpgradeSets(car, ppData, strip);
  MakeDriver(car, strip);
  CompleteHelp(car);
  CompletePrices(car);
}
