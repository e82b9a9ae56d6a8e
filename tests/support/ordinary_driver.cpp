/*
 * Simulates one run down the strip, step by step: it reads the shift light, decides on gear and
 * nitrous, and lets the physics take one step. The mistakes come from the StripDriver's fields,
 * which OrdinaryDriver fills with random ones.
 */
#include "support/ordinary_driver.h"

#include "cars/car_rules.h"
#include "cars/test_strip.h"
#include "engine/base/random.h"

static constexpr float kLaunchOff = 400;    // revs, to either side
static constexpr float kChangeOff = 0.36f;  // seconds, to either side

RaceResultsData StripDriver::Drive(TestStrip& strip, float distance) {
  CarPhysics& car = strip.Car;
  car.GearChangeLogic.Initialise(CarRules::Current().CarGearLightData);
  car.ResetPhysics();
  // With an optimum of 6800, a red line of 7000 and 400 off, he launches at 7000.
  car.Engine.AutoLauchRPM =
      std::clamp(car.OptimalLaunchRPM + LaunchOff, car.Engine.IdleRPM, car.Engine.RedLineRPM);
  const SpeedMileStoneTimer& timer = car.SpeedMileStoneTimer;
  float sinceLight = 0, lights = 0, changeOff = 0;
  int gear = 0;
  // Steps, after which a car that doesn't arrive is given up.
  constexpr int kTooLong = 3000;
  for (int step = 0; step < kTooLong && car.DistanceTravelled < distance; step++) {
    DriverInputs inputs = {.Throttle = 1, .GearChangeUp = step == 1};
    const GearBox& box = car.GearBox;
    // A new gear draws a new mistake and forgets the old light. Zero in lights means that there is
    // no earlier reading yet.
    if (box.CurrentGear != gear) {
      gear = box.CurrentGear;
      changeOff = ChangeOff();
      LastChange = timer.CurrentTime();
      sinceLight = lights = 0;
    }
    if (gear >= 1 && !box.IsGearShifting() && !box.IsInTopGear()) {
      const GearChangeLogic::OutputState& state = car.GearChangeLogic.State();
      const float now = state.normalisedLightsNumber;
      const float best = (state.perfectGearStartNumber + state.perfectGearEndNumber) / 2;
      const float perStep = now - lights;
      if (now >= best) sinceLight += CarPhysics::StepTime;
      // Estimates the seconds until the middle of the light from its last rise: from 0.8 to 0.9
      // with the middle at 1.0, one step is left. Without a rising light it says 1 second, more
      // than the 0.36 by which an ordinary driver can be early.
      const float early = lights > 0 && perStep > 0 ? (best - now) / perStep * CarPhysics::StepTime : 1;
      // Past the middle he waits out a late change; before it, an offset of -0.1 shifts once 0.1
      // seconds or less are left. A positive offset can't fire early, as the estimate is above
      // zero there.
      inputs.GearChangeUp = now >= best ? sinceLight >= changeOff : early <= -changeOff;
      lights = now;
    }
    inputs.Nitrous = Nitrous(car);
    car.DriverInputs = inputs;
    car.RunCarPhysics();
    if (step == 0) car.RaceStartedEventHandler();
  }
  const GearChangeLogic& changes = car.GearChangeLogic;
  const float time =
      distance > PhysicsConstants::QUARTER_MILE_DISTANCE ? timer.HalfMileTime() : timer.QuarterMileTime();
  // No time on the clock means that he hasn't finished, and that mustn't pass for a very fast run.
  return {.RaceTime = time > 0 ? time : TestStrip::kNever,
          .NumberOfGoodChanges = changes.NumGoodChanges,
          .NumberOfOptimalChanges = changes.NumPerfectChanges,
          .GreatLaunch = changes.DidGreatLaunch};
}

StripDriver OrdinaryDriver(Random& luck) {
  StripDriver driver;
  driver.LaunchOff = luck.Range(-kLaunchOff, kLaunchOff);
  // Small mistakes are more frequent than large ones.
  driver.ChangeOff = [&luck] {
    return (luck.Range(-kChangeOff, kChangeOff) + luck.Range(-kChangeOff, kChangeOff)) / 2;
  };
  // Drive asks this once per step, so the count is in race time. A driver used for a second run
  // would start with the old count.
  driver.Nitrous = [after = luck.Range(0.1f, 1.2f), inSecond = 0.0f](const CarPhysics& car) mutable {
    if (car.GearBox.CurrentGear >= 2) inSecond += CarPhysics::StepTime;
    return inSecond > after;
  };
  return driver;
}
