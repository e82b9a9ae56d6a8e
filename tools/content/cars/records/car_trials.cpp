/*
 * Puts a completed car on a simulated strip and tells the first rule that it breaks. Find hands
 * the car to Try, where a Trial fits it with parts, drives it and holds the times against limits.
 * A broken limit throws a Fault, which ends the run and which Try turns into a result. Only then
 * does Find ask Advice, which alters copies of the car as written, completes them and sends them
 * through the same trials until one passes. A drive uses whatever was fitted last, so fitting has
 * to come first.
 */
#include "content/cars/records/car_trials.h"

#include <algorithm>

#include "cars/car_rules.h"
#include "cars/car_upgrade_setup.h"
#include "cars/strip_driver.h"
#include "cars/test_strip.h"
#include "engine/base/text.h"

namespace {

constexpr int kAll = CarUpgradeData::NUM_UPGRADE_LEVELS;
// kNoLimit stands for a missing upper limit, with a minus for a missing lower one, and in
// TryNitrous for a moment too late for a run to reach.
constexpr float kNoLimit = 1000, kAllRevs = 20000;

// What a rule is about.
constexpr const char* kTyres = "BaseTyreData.TireGripMax";
constexpr const char* kGears = "BaseGearBoxData.GearRatios";
constexpr const char* kNitrous = "Upgrades.NitrousPower";

// One car, fitted with parts and driven again and again. The first rule that it breaks is thrown.
class Trial {
 public:
  Trial(const CarFile& car, const CarGearChangeLightRangesData& lights) : mStrip(car), mLights(lights) {}

  void Run() {
    for (const int stage : {0, kAll}) TryLaunches(stage);
    TryBetterTyres();
    for (int stage = 0; stage <= kAll; stage++) TryGears(stage);
    for (const int stage : {0, 3, kAll}) TryNitrous(stage);
  }

 private:
  void Fit(int stage, int nitrous, float distance = PhysicsConstants::QUARTER_MILE_DISTANCE) {
    CarUpgradeSetup setup;
    // The fill covers nitrous too, so its own level has to be set afterwards.
    setup.UpgradeStatus.fill({stage, stage});
    setup.StatusOf(eUpgradeType::NITROUS) = {nitrous, nitrous};
    mStrip.SetUp(setup, distance);
    mFitted = stage == 0 ? "as it is sold" : Format("with parts of stage {0}", stage);
  }

  StripDriver::Run Drive(const StripDriver& driver) { return driver.Drive(mStrip, mLights); }

  // Both limits are themselves allowed. A time that isn't a number passes neither comparison and
  // is reported as too much.
  void Expect(float seconds, float least, float most, const char* field, const std::string& what) const {
    if (seconds >= least && seconds <= most) return;
    const bool isLittle = seconds < least;
    Fail(field, Format("{0} {1:0.0##} s instead of {2:0.0##} at {3}", what, seconds, isLittle ? least : most,
                       isLittle ? "least" : "most"));
  }
  void ExpectCost(float seconds, float least, float most, const char* field,
                  const std::string& mistake) const {
    // A negative cost is a gain. Where the least is 0 or more, that is a fault and is worded as
    // one; a negative least, such as -kNoLimit, gets past this line.
    if (seconds < 0 && least >= 0) Fail(field, Format("{0} saves {1:0.0##} s", mistake, -seconds));
    Expect(seconds, least, most, field, mistake + " costs");
  }
  [[noreturn]] void Fail(const char* field, const std::string& text) const {
    throw CarTrials::Fault{field, mFitted + ", " + text};
  }

  void TryLaunches(int stage) {
    Fit(stage, 0);
    const float perfect = Drive({}).Time;
    const auto cost = [&](float revsOff) { return Drive({.LaunchOff = revsOff}).Time - perfect; };
    for (const float revsOff : {-400.0f, 400.0f})
      ExpectCost(cost(revsOff), 0.1f, 0.45f, kTyres, "a launch that is 400 revs off");
    ExpectCost(cost(-kAllRevs), 0, 2, kTyres, "a launch without throttle");
    ExpectCost(cost(kAllRevs), 0.2f, 2, kTyres, "a launch with the throttle held down");
  }

  // Those that the engine can't spin any more bog it down.
  void TryBetterTyres() {
    // The window is the full width, so half of it is how far off a good launch may be: a window of
    // 400 and a fraction of 0.25 would give 200 and 50 revs.
    const float good = mLights.GoodLaunchRPMWindow / 2, perfect = good * mLights.LaunchPerfectBandFraction;
    const auto time = [&](int stage, float revsBelow) {
      CarUpgradeSetup tyres;
      tyres.StatusOf(eUpgradeType::TYRES) = {stage, stage};
      mStrip.SetUp(tyres);
      return mStrip.DriveFrom(mStrip.Car.OptimalLaunchRPM - revsBelow);
    };
    // This trial sets up the strip without Fit, so it has to name the fitting itself, or its
    // faults would speak of the last one.
    mFitted = "with better tyres";
    Expect(time(0, 0) - time(kAll, 0), 0.02f, kNoLimit, kTyres, "a perfect launch gains");
    ExpectCost(time(kAll, perfect) - time(0, 0), -kNoLimit, 0.25f, kTyres,
               "a launch that is only just perfect");
    for (int stage = 1; stage <= kAll; stage++)
      ExpectCost(time(stage, good) - time(0, good), -kNoLimit, 0.02f, kTyres, "a good launch");
  }

  void TryGears(int stage) {
    const bool isSold = stage == 0;
    const auto idle = [](const StripDriver::Run& run) {
      return run.Changes.empty() ? run.Time : run.Time - run.Changes.back();
    };
    Fit(stage, 0, PhysicsConstants::HALF_MILE_DISTANCE);
    const StripDriver::Run longer = Drive({});
    // The quarter mile is fitted last because the drives with early and late changes below are
    // compared with this run and need the same distance.
    Fit(stage, 0);
    const StripDriver::Run run = Drive({});
    Expect(run.RevsStoodStillFor, 0, 2, kGears, "the revs stand still after the launch for");
    // The time between changes i - 1 and i is spent in gear i + 1, so i = 1 measures second gear.
    // The upper limit of 4.2 s is for the car as sold, in gears that it leaves within the quarter
    // mile.
    for (size_t i = 1; i < longer.Changes.size(); i++)
      Expect(longer.Changes[i] - longer.Changes[i - 1], 0.8f,
             isSold && i < run.Changes.size() ? 4.2f : kNoLimit, kGears, Format("gear {0} lasts for", i + 1));
    Expect(idle(run), isSold ? 0.8f : 0, 3.1f, kGears, "the time from the last change to the line is");
    Expect(idle(longer), 0, 2.8f, kGears, "the time from the last change to the end of the half mile is");
    if (stage % kAll != 0) return;
    Expect(run.ShortestLight, 0.045f, kNoLimit, kGears, "a perfect change is possible for");
    for (const float off : {-0.2f, 0.2f})
      ExpectCost(Drive({.ChangeOff = [off] { return off; }}).Time - run.Time, 0, kNoLimit, kGears,
                 Format("to change up 0.2 s {0} each time", off < 0 ? "early" : "late"));
  }

  void TryNitrous(int stage) {
    const auto time = [&](float revsOff, float from, float mph = 0) {
      const auto isTime = [=](const CarPhysics& car) {
        return car.SpeedMileStoneTimer.CurrentTime() >= from && car.SpeedMPH() >= mph;
      };
      return Drive({.LaunchOff = revsOff, .Nitrous = isTime}).Time;
    };
    Fit(stage, kAll);
    // Both runs share the same launch, so their difference is what the nitrous alone costs. With
    // kNoLimit as its moment it stays unused.
    for (const float revsOff : {-1000.0f, -600.0f, -300.0f, 0.0f, 300.0f, 600.0f, 1000.0f})
      for (const float from : {0.0f, 0.5f})
        ExpectCost(time(revsOff, from) - time(revsOff, kNoLimit), -kNoLimit, 0.055f, kNitrous,
                   Format("nitrous right after a launch that is {0:0} revs off", std::abs(revsOff)));
    Fit(stage, 1);
    Expect(time(0, 0) - time(0, 0, 60), 0.045f, kNoLimit, kNitrous, "to save the nitrous for 60 mph gains");
  }

  TestStrip mStrip;
  const CarGearChangeLightRangesData& mLights;
  std::string mFitted;
};

std::optional<CarTrials::Fault> Try(const CarFile& car, const CarRules& rules) {
  try {
    Trial(car, rules.CarGearLightData).Run();
  } catch (CarTrials::Fault& fault) {
    return std::move(fault);
  }
  return {};
}

// The smallest change that mends the car: of all gears together, and of its tyres or its nitrous.
std::string Advice(const CarFile& written, const CarRules& rules, bool isNitrous) {
  std::vector<std::pair<int, int>> changes;  // in per cent
  for (const int other : {0, -10, 10, -20, -30})
    for (int gears = -8; gears <= 8; gears += other == 0 ? 1 : 2) changes.emplace_back(other, gears);
  // Smallest total first: gears by -8 come to 8 and are tried before tyres by -10. Equal totals
  // keep the order in which they were listed.
  std::ranges::stable_sort(
      changes, {}, [](const auto& change) { return std::abs(change.first) + std::abs(change.second); });
  for (const auto& [other, gears] : changes) {
    // Begins from the car as written, so that CompleteCar works out the rest anew from the changed
    // figures.
    CarFile car = written;
    std::vector<std::string> advice;
    // What is advised is the rounded figure that was tried: 3.42 less 3 per cent is 3.3174, tried
    // and quoted as 3.32. At 0 per cent the value is neither rounded nor mentioned.
    const auto change = [&](float& value, const char* name, int percent, int decimals) {
      if (percent == 0) return;
      value = RoundTo(value * (1 + static_cast<float>(percent) / 100), decimals);
      advice.push_back(Format("a {0} of {1}", name, value));
    };
    if (isNitrous)
      change(car.Upgrades.NitrousPower, "NitrousPower", other, 2);
    else
      change(car.BaseTyreData.TireGripMax, "TireGripMax", other, 0);
    change(car.BaseGearBoxData.FinalGearRatio, "FinalGearRatio", gears, 2);
    CompleteCar(car, rules.CarPPData);
    if (!Try(car, rules)) return "all is well with " + Join(advice, " and ");
  }
  return isNitrous
             ? "less of it may do"
             : "no grip or FinalGearRatio near these mends it, so begin with the GearRatios of a car like it";
}

}  // namespace

std::optional<CarTrials::Fault> CarTrials::Find(const CarFile& written, const CarFile& car,
                                                const CarRules& rules) {
  std::optional<Fault> fault = Try(car, rules);
  if (fault) fault->Text += "; " + Advice(written, rules, fault->Field == kNitrous);
  return fault;
}
