/*
 * Simulates a driver who follows the gear lights and errs by a set amount. Drive resets the car,
 * launches it at a shifted RPM and then, while a gear is engaged, asks a GearWatcher whether to
 * change up. Each gear gets a new watcher with its own ChangeOff. The strip must be set up first,
 * since the launch RPM and the distance come from it.
 */
#include "cars/strip_driver.h"

#include <limits>
#include <optional>

#include "cars/test_strip.h"

namespace {

// Watches the light of one gear.
class GearWatcher {
 public:
  explicit GearWatcher(float changeOff) : mChangeOff(changeOff) {}

  // Works from the rise of the light number per step. At 0.7, rising by 0.02 towards a middle of
  // 0.8, five steps are left; were a step 0.02 seconds, that is 0.1 seconds, so a ChangeOff of
  // -0.12 changes now. With zero or more, the driver waits for the middle and counts from there.
  bool IsTimeToChange(const GearChangeLogic::OutputState& lights) {
    const float now = lights.normalisedLightsNumber, before = std::exchange(mBefore, now);
    const float best = (lights.perfectGearStartNumber + lights.perfectGearEndNumber) / 2;
    // The first reading in a gear has none before it, so it gives no rate and can't cause an early
    // change.
    const float perStep = before > 0 ? now - before : 0;
    if (now >= best) {
      if (mSinceLight == 0 && perStep > 0)
        LightLasts =
            (lights.perfectGearEndNumber - lights.perfectGearStartNumber) / perStep * CarPhysics::StepTime;
      mSinceLight += CarPhysics::StepTime;
      return mSinceLight >= mChangeOff;
    }
    return perStep > 0 && (best - now) / perStep * CarPhysics::StepTime <= -mChangeOff;
  }

  float LightLasts = std::numeric_limits<float>::infinity();  // seconds for which it is perfect

 private:
  float mChangeOff, mSinceLight = 0, mBefore = 0;
};

}  // namespace

StripDriver::Run StripDriver::Drive(TestStrip& strip, const CarGearChangeLightRangesData& lights) const {
  constexpr int kTooLong = 3000;         // steps
  constexpr float kStandsStill = 0.03f;  // share of the revs
  CarPhysics& car = strip.Car;
  const GearBox& box = car.GearBox;
  car.GearChangeLogic.Initialise(lights);
  car.ResetPhysics();
  car.Engine.AutoLauchRPM =
      std::clamp(car.OptimalLaunchRPM + LaunchOff, car.Engine.IdleRPM, car.Engine.RedLineRPM);
  Run run = {.ShortestLight = std::numeric_limits<float>::infinity()};
  std::optional<GearWatcher> watcher;
  int gear = 0;
  for (int step = 0; step < kTooLong && !strip.HasArrived(); step++) {
    DriverInputs inputs = {.Throttle = 1, .GearChangeUp = step == 1, .Nitrous = Nitrous(car)};
    if (box.CurrentGear != gear) {
      gear = box.CurrentGear;
      watcher.emplace(ChangeOff());
    }
    // A watcher is made whenever gear leaves 0, so there is one once gear is at least 1.
    if (gear >= 1 && !box.IsGearShifting() && !box.IsInTopGear() &&
        watcher->IsTimeToChange(car.GearChangeLogic.State())) {
      inputs.GearChangeUp = true;
      run.Changes.push_back(car.SpeedMileStoneTimer.CurrentTime());
      // A change made before the middle leaves LightLasts infinite, so it doesn't count here.
      run.ShortestLight = std::min(run.ShortestLight, watcher->LightLasts);
    }
    car.DriverInputs = inputs;
    car.RunCarPhysics();
    if (step == 0) car.RaceStartedEventHandler();
    // Overwritten in each step that fits, so the last such moment before the first change stays.
    // For a launch at 4000 RPM, that means revs between 3880 and 4120.
    if (run.Changes.empty() && std::abs(car.Engine.CurrentRPM / car.Engine.LaunchRPM - 1) < kStandsStill)
      run.RevsStoodStillFor = car.SpeedMileStoneTimer.CurrentTime();
  }
  run.Time = strip.Time();
  return run;
}
