/*
 * Checks a car's data and tells of each mistake with its line in the file. CheckCar begins with
 * what the other checks can't do without, and returns at once if that is missing. The rules on
 * gears, engine, prices and names then run one after the other, so that their mistakes are told
 * together. Drives on the test strip follow only if nothing has failed, and the trials only if the
 * drives were fine too. CarCheck carries that state from step to step.
 */
#include "content/cars/records/car_file.h"

#include <algorithm>

#include "cars/car_rules.h"
#include "cars/car_upgrade_setup.h"
#include "cars/test_strip.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "content/cars/records/car_trials.h"
#include "engine/base/text.h"

namespace {

// Finds fields in the file, such as "Liveries.0", for the lines of mistakes. What the file leaves to others has the line of
// what holds it.
class CarCheck {
 public:
  // Keeps only references, so the file and the receiver of mistakes must outlive the check.
  CarCheck(const JsonValue& json, const CarMistakes& mistakes) : mJson(json), mMistakes(mistakes) {}

  void Expect(bool fine, std::string_view field, const std::string& otherwise) const {
    if (fine) return;
    mMistakes(LineOf(field), std::string(field) + ": " + otherwise);
    mHasFailed = true;
  }
  bool HasFailed() const { return mHasFailed; }

 private:
  // Follows names through objects and numbers through lists: "Liveries.0" goes to the list and
  // then to its first entry. Where a name is not in the file the walk ends, and the line of the
  // last value found is given, or 0 if there was none. A number must lie within its list.
  int LineOf(std::string_view path) const {
    const JsonValue* value = &mJson;
    for (const std::string& name : Split(path, ".")) {
      const JsonDictPtr* fields = value->As<JsonDictPtr>();
      const JsonListPtr* list = value->As<JsonListPtr>();
      const JsonValue* inner = fields ? (*fields)->Find(name)
                               : list ? &(*list)->Values()[std::stoul(name)]
                                      : nullptr;
      if (!inner) break;
      value = inner;
    }
    return value == &mJson ? 0 : value->Line();
  }

  const JsonValue& mJson;
  const CarMistakes& mMistakes;
  // Mutable, so that checks can take a const CarCheck and still leave word for HasFailed.
  mutable bool mHasFailed = false;
};

bool HasPrice(const Price& price) {
  return price.Cash > 0 || price.Gold > 0;
}

void CheckGears(const CarFile& car, const CarCheck& check) {
  const GearBoxData& gears = car.BaseGearBoxData;
  const std::vector<float>& speeds = gears.DebugChangeGearAtMPH;
  check.Expect(speeds.size() == gears.GearRatios.size(), "BaseGearBoxData.DebugChangeGearAtMPH",
               "there must be one change speed for each gear");
  // If the counts differ, which is told of above, the shorter list sets the end.
  for (size_t i = 0; i < std::min(speeds.size(), gears.GearRatios.size()); i++) {
    const float redLine = PhysicsConstants::METRES_SEC_TO_MPH *
                          CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
                              static_cast<float>(car.BaseRedlineRPM),
                              gears.GearRatios[i] * gears.FinalGearRatio, car.BaseTyreData.WheelRadius);
    // This holds for the last gear too, though it is never left; CompleteChangeSpeeds gives it the
    // speed at 15 revs below the red line.
    check.Expect(speeds[i] < redLine, "BaseGearBoxData.DebugChangeGearAtMPH",
                 Format("gear {0} is at its red line at {1:0.0} mph, before it is left", i + 1, redLine));
  }
}

void CheckEngine(const CarFile& car, const CarCheck& check) {
  const float idle = car.BaseEngineData.BaseTorqueCurve.Keys().front().Time;
  const float end = car.BaseEngineData.BaseTorqueCurve.LastTime();
  int highest = car.BaseRedlineRPM;
  // The upgrades of all levels add up. A red line at 7,000 and five engine levels of 100 each make
  // 7,500, which the torque curve must reach.
  for (const CarUpgradeData& upgrade : car.AvailableUpgradeData) highest += upgrade.ExtraRPMAvailable;
  check.Expect(static_cast<float>(highest) <= end, "BaseRedlineRPM",
               Format("with all upgrades it is {0}, beyond the end of the torque curve", highest));
  check.Expect(static_cast<float>(car.BaseRedlineRPM) > idle, "BaseRedlineRPM",
               "this is below the torque curve");
  check.Expect(static_cast<float>(car.OptimalLaunchRPM) > idle && car.OptimalLaunchRPM < car.BaseRedlineRPM,
               "OptimalLaunchRPM", "this must lie between idle and the red line");
  const Curve& launch = car.BaseTyreData.RPMVsExtraWheelSpinCurve;
  // The times are compared exactly, so a curve written by hand must repeat the first and last time
  // of the torque curve. FindLaunchPenalty uses those very values.
  check.Expect(!launch.Empty() && launch.Keys().front().Time == idle && launch.LastTime() == end,
               "BaseTyreData.RPMVsExtraWheelSpinCurve",
               "its keys must run from idle to the end of the torque curve");
}

void CheckPrices(const CarFile& car, const CarCheck& check) {
  check.Expect(HasPrice(car.Price), "Price", "without cash or gold the car would be sold free");
  bool hasCheapOne = false;
  for (const Price& price : car.UpgradePrices) {
    check.Expect(HasPrice(price), "AvailableUpgradeData", "an upgrade would be sold free");
    hasCheapOne = hasCheapOne || (price.Cash > 0 && price.Cash <= 1000);
  }
  // With the shares in CompletePrices, a car for 20,000 has a first intake for 20,000 * 0.28 *
  // 0.03 = 168, rounded to 170, which is cheap enough.
  check.Expect(hasCheapOne || car.BaseCarTier != eCarTier::TIER_1, "Price",
               "a beginner needs an upgrade for 1,000 at most");
  for (size_t i = 0; i < car.Liveries.size(); i++) {
    const auto& [name, price] = car.Liveries[i];
    const std::string place = Format("Liveries.{0}", i);
    check.Expect(HasPrice(price), place, name + " would be sold free");
    // This is the position of the first livery with the name, so only a later one of the same name
    // is a mistake.
    const auto first = std::ranges::find(car.Liveries, name, &CarFile::Livery::Name) - car.Liveries.begin();
    check.Expect(static_cast<size_t>(first) == i, place, name + " stands in this list already");
  }
  check.Expect(car.BaseCarTier != eCarTier::TIER_1 || car.Liveries.empty() || car.Liveries[0].Price.Gold == 0,
               "Liveries",
               "the first one is open from the start, and a beginner's present: it must cost no gold");
}

}  // namespace

void CheckCar(const CarFile& written, const CarFile& car, const JsonValue& json, const CarRules& rules,
              const CarMistakes& mistakes) {
  constexpr int kStages = CarUpgradeData::NUM_UPGRADE_LEVELS;
  const CarPerformanceIndexData& ppData = rules.CarPPData;
  const CarCheck check(json, mistakes);
  // The checks below read the first key of the curve without asking whether there is one.
  if (car.BaseEngineData.BaseTorqueCurve.Keys().size() < 2 || car.BaseGearBoxData.GearRatios.empty()) {
    check.Expect(false, "BaseEngineData.BaseTorqueCurve", "a car needs a torque curve and gears");
    return;
  }
  if (!std::ranges::is_sorted(car.BaseGearBoxData.GearRatios, std::greater())) {
    check.Expect(false, "BaseGearBoxData.GearRatios", "each gear must be longer than the one before");
    return;
  }
  CheckGears(car, check);
  CheckEngine(car, check);
  CheckPrices(car, check);
  check.Expect(!car.Name.Long.empty() && !car.Name.Medium.empty() && !car.Name.Short.empty(), "Name",
               "a car has a Long, a Medium and a Short one");
  check.Expect(car.AvailableUpgradeData.size() == CarUpgradeData::NUM_UPGRADETYPES * kStages,
               "AvailableUpgradeData", "there must be five levels of seven kinds");
  check.Expect(car.Liveries.size() >= 2, "Liveries", "a car needs two of them at least");
  int lower, higher;
  CarPerformanceIndexCalculator::GetPPRangeForCarTier(ppData, car.BaseCarTier, lower, higher);
  check.Expect(car.BasePerformanceIndex >= lower && car.BasePerformanceIndex <= higher, "BaseCarTier",
               Format("its performance index of {0} isn't between {1} and {2}", car.BasePerformanceIndex,
                      lower, higher));

  CarUpgradeSetup all;
  // Every level is fitted and all help is given at once. The intercepts alone are the whole of the
  // mechanic's help where the slopes are 0, as they are when CompleteHelp fills them in.
  all.UpgradeStatus.fill({kStages, kStages});
  all.IsFettled = all.EngineConsumableActive = all.TyreConsumableActive = all.NitrousConsumableActive = true;
  all.FettleEnginePercent = car.MechanicEngineFettleGraphIntercept;
  all.FettleTyreAdd = RoundToInt(car.MechanicTyreGripFettleGraphIntercept);
  all.SetupConsumableParams(car, ppData.Tier5HigherLimit);
  if (check.HasFailed()) return;  // what a drive would show follows from that
  TestStrip strip(car);
  strip.SetUp(all);
  int fastest;
  CarPerformanceIndexCalculator::CalculatePerformanceIndex(ppData, strip.Drive(), fastest);
  check.Expect(
      fastest <= ppData.Tier5HigherLimit, "Upgrades",
      Format("with all of them and all help its performance index is {0}, beyond every tier", fastest));
  // Back to the stock car, since the driver and the ideal run must be compared in the same state.
  // MakeDriver looks for a lead of more than 0.3 seconds, so a driver it settled on has some room
  // above the quarter asked for here.
  strip.SetUp();
  check.Expect(strip.Drive(car.Driver) >= strip.Drive() + 0.25f, "OptimalLaunchRPM",
               "no driver can be found who is a quarter of a second slower than an ideal run");
  if (check.HasFailed()) return;
  if (const auto fault = CarTrials::Find(written, car, rules)) check.Expect(false, fault->Field, fault->Text);
}
