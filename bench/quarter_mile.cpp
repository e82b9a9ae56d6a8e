// A whole quarter mile, as every car is graded by, beside a bare loop that does the same arithmetic on local
// variables. The two must end in the same place to the last bit; the run may take 1.5 times as long, and
// allocates nothing.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "cars/car_info.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"

// Counts for the whole program, because the operators below replace the global ones; what the
// libraries allocate through new is included.
static size_t allocations = 0;
void* operator new(size_t size) {
  allocations++;
  // malloc may return null for a size of 0, but new must not, so at least one byte is asked for.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
// The compiler may call this form when it knows the size. It has to end in free as well, since the
// memory came from malloc.
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

namespace {

CarInfo MakeCar() {
  CarInfo car;
  car.BaseEngineData.BaseTorqueCurve = Curve({{900, 180, 0.06f, 0.06f},
                                              {3600, 305, 0.02f, 0.02f},
                                              {5200, 310, -0.02f, -0.02f},
                                              {7000, 235, -0.07f, -0.07f}});
  car.BaseChassisData.Mass = 1420;
  car.BaseGearBoxData.GearRatios = {3.6f, 2.2f, 1.6f, 1.25f, 1.0f};
  car.BaseGearBoxData.DebugChangeGearAtMPH = {38, 62, 85, 108, 140};
  car.BaseTyreData.TireGripMax = 4600;
  car.BaseTyreData.WheelSpinGripCurve = Curve({{0, 1, 0, -0.2f}, {1, 0.7f, -0.2f, 0}});
  car.BaseTyreData.RPMVsExtraWheelSpinCurve = Curve({{900, 0, 0, 0}, {4000, 0, 0, 0}, {7000, 0.5f, 0, 0}});
  car.BaseNitrousData.Duration = 1.5f;
  car.FlyWheelPower = 330;
  car.BaseRedlineRPM = 6600;
  car.OptimalLaunchRPM = 4700;
  car.TransmissionLoss = 12;
  return car;
}

struct Car {
  // The order matters: the gear change speeds are calculated from the physics that the creator has
  // just filled.
  Car() {
    CarPhysicsSetupCreator creator(Info, Physics);
    creator.InitialiseCarPhysics(CarUpgradeSetup::NullCarSetup());
    OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(Physics);
  }
  // Runs on the same Physics each time and leaves the results there, where QuarterMileBare reads
  // them.
  void Run() {
    BaseRunCarPhysicsInTightLoop run(Physics);
    run.distanceOfTest = PhysicsConstants::QUARTER_MILE_DISTANCE;
    run.startRevRPM = Physics.OptimalLaunchRPM;
    run.nitrousUseMPH = 60;
    run.StartTightLoopRun();
    run.Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
  }

  CarInfo Info = MakeCar();
  CarPhysics Physics;
};

template <size_t kSamples>
inline float Sample(const float (&values)[kSamples], float x) {
  // Draws straight lines between the samples, which are spread evenly over 0 to 1. With three
  // samples the step is 0.5, and x = 0.75 lies halfway between values[1] and values[2]. Above 1
  // the last value holds, because b and c are then the same; below 0 the first line is carried on.
  constexpr float step = 1.0f / (kSamples - 1);
  const float below = std::floor(x / step);
  const int b = below > 0 ? static_cast<int>(std::fmin(below, kSamples - 1)) : 0;
  const int c = b + 1 < static_cast<int>(kSamples) ? b + 1 : b;
  const float t = (x - step * static_cast<float>(b)) / step;
  return (1.0f - t) * values[b] + t * values[c];
}

struct Finish {
  float Distance, Speed, Time, Lean, Lights;
  int Perfect;
};

// What one run needs, as plain numbers.
struct Given {
  // Turns the three curves into tables once, so that the run itself only looks values up.
  explicit Given(const CarPhysics& car) : Car(car) {
    const auto fill = [](auto& values, const auto& curve, auto samples) {
      for (size_t i = 0; i < samples; i++) values[i] = curve.At(i);
    };
    fill(Torque, Sampled<200>(car.EngineData.BaseTorqueCurve), 200u);
    fill(Grip, Sampled<100>(car.TireData.WheelSpinGripCurve), 100u);
    fill(Penalty, Sampled<100>(car.TireData.RPMVsExtraWheelSpinCurve), 100u);
  }

  template <int kSamples>
  struct Sampled {
    explicit Sampled(const Curve& curve) : Keys(curve) {}
    float At(size_t i) const {
      // Spreads the samples from the first key to the last, both included. A curve from 900 to
      // 7000 in 200 samples has one about every 30.7.
      const float from = Keys.Keys().front().Time, to = Keys.LastTime();
      return Keys.At(from + (to - from) / (kSamples - 1) * static_cast<float>(i));
    }
    const Curve& Keys;
  };

  const CarPhysics& Car;
  float Torque[200], Grip[100], Penalty[100];
};

// One run with everything in local variables. Written out from end to end on purpose.
Finish RunBare(const Given& given) {
  // The result is compared to the last bit, so the order of the steps and the grouping of each
  // formula are part of the code. Regrouping a sum or a product can change the rounding, even
  // where the mathematics stays the same.
  const CarPhysics& car = given.Car;
  const float dt = CarPhysics::StepTime;
  const float idle = car.Engine.IdleRPM, red = car.Engine.RedLineRPM, trueRed = car.Engine.TrueRedLineRPM;
  const float radius = car.TireData.WheelRadius, final = car.GearBoxData.FinalGearRatio,
              mass = car.ChassisData.Mass;
  const float loss = car.TransmissionPowerLossMultiplier, show = car.HorsePowerDisplayRatio;
  const float rolling = mass * 9.81f * car.TireData.RollingFrictionCoefficient;
  const float dragFactor = car.ChassisData.Width * 0.85f * car.ChassisData.Height *
                           (car.ChassisData.DragCoefficient * 0.5f * 1.2f);
  const float tyreForce =
      2.0f * ((car.TireData.TireGripMax + 0.0f + 0.0f + 0.0f) * car.TireData.RoadFrictionCoefficient);
  const auto peak = static_cast<float>(car.Engine.CalculatePeakHorsePower());
  const int gears = car.GearBox.NumGears;
  // Room for eight gears; a car with more would write past the end.
  float ratios[8] = {}, changes[8] = {};
  for (int i = 0; i < gears; i++) {
    ratios[i] = car.GearBoxData.GearRatios[static_cast<size_t>(i)];
    changes[i] = car.GearBox.CalculatedOptimalGearChangeMPHArray()[static_cast<size_t>(i)];
  }
  const float gripFrom = car.TireData.WheelSpinGripCurve.Keys().front().Time;
  const float gripTo = car.TireData.WheelSpinGripCurve.LastTime();
  const float spinFrom = car.TireData.RPMVsExtraWheelSpinCurve.Keys().front().Time;
  const float spinTo = car.TireData.RPMVsExtraWheelSpinCurve.LastTime();
  const float milestones[] = {60, 100, 130, 150};
  const float r = 1.0f / (red - idle);

  // rating is 0 to 3 before the start, 4 to 8 in gear, and 9 while there is nothing to rate.
  int gear = 0, milestone = 0, perfect = 0, rating = 9, region = 5;
  float clutch = 0, delay = 0, rpm = idle, launchRPM = 0, limiter = -1, throttle = 0, force = 0, spin = 0;
  float nitrous = car.NitrousData.Duration, speed = 0, distance = 0, timer = 0, lean = 0, maximum = 0,
        position = 0;
  float quarter = -1, half = -1, mile = -1, times[4] = {-1, -1, -1, -1}, spinDistance = 0, horsePower = 0,
        gauge = idle;
  float perfectShift = 0, lights = 0, shiftTimer = 0, wobble = 0, turn = 0, audio = 0, topSpeed = 0,
        wheels = 0;
  float early = 0, good = 0, best = 0, bestEnd = 0, late = 0;
  bool able = false, clock = false, started = false, launched = false, busting = false, fired = false,
       burning = false;
  bool spinStart = false, penalty = true, redTouched = false, tooLate = false, up = false, zeroth = true,
       first = false;

  const auto acceleration = [&] {
    if (rpm >= red && limiter < 0 && gear == 0 && clutch == 0)
      limiter = car.EngineData.RevLimiterTime * 0.25f;
    const float combined = gear == 0 ? 1.0f : ratios[gear - 1] * final;
    // How far the engine would turn above the red line if it were tied to the wheels.
    const float over = speed * 60.0f / ((radius + radius) * 3.14159f) * combined - red;
    if (over > 0) {
      if (gear != 0 && clutch == 1) busting = true;
      // Past the red line the engine brakes. Up to 50 above it there is no effect, at 300 it is a
      // quarter of peak, and from 550 on it stays at half.
      return Clamp01((over - 50.0f) / 500.0f) * peak * -0.5f;
    }
    const float extra = burning && nitrous > 0 ? car.NitrousData.HorsePowerIncrease * 5252.0f / rpm : 0.0f;
    const float n = Clamp01((rpm - idle) / (trueRed - idle));
    return (Sample(given.Torque, n) + extra) * ((gear == 0 ? 0.0f : ratios[gear - 1]) * final) * 1.355818f /
           (radius * mass) * throttle;
  };
  // spin is the part of the force that is more than the tyres take: a force of 1.3 times tyreForce
  // gives 0.3.
  const auto shiftSpin = [&] {
    force = acceleration() * mass;
    spin = tyreForce < force ? Clamp(force / tyreForce - 1.0f, 0.0f, 99999.9f) : 0.0f;
  };
  const auto takeInputs = [&] {
    throttle = 1;
    if (!able || !up) return;
    if (!started) clock = started = true;
    // There is no gear above the last, and in gear the next change waits until the clutch is fully
    // in. Leaving neutral doesn't wait.
    if (gear == gears || (gear > 0 && clutch != 1)) return;
    clutch = 0;
    delay = gear == 0 ? car.GearBoxData.ClutchDelayFirstGear : car.GearBoxData.ClutchDelay;
    gear++;
    shiftSpin();
    busting = redTouched = tooLate = false;
    shiftTimer = 0;
    region = 5;
    // The rating is still that of the step before, which is what the lights showed when the change
    // was made. The start is never counted, as no rating in neutral is 7.
    if (rating == 7) perfect++;
    // gear has already gone up, so this is the engine speed at which the new gear should be left.
    perfectShift =
        changes[gear - 1] * 0.44722718f * 60.0f / ((radius + radius) * 3.14159f) * (ratios[gear - 1] * final);
  };

  // Ends with the first step beyond the distance, so the final distance is slightly more than a
  // quarter mile.
  while (distance <= PhysicsConstants::QUARTER_MILE_DISTANCE) {
    const float before = speed;
    // first is true in the second step alone, and that is the start. After it, a gear is left once
    // its change speed is passed.
    up = first || (gear > 0 && speed * 2.236f > changes[gear - 1]);
    const bool fire = speed * 2.236f > 60;
    takeInputs();
    // This second call can't change gear again: a change in the first has set the clutch to 0.
    takeInputs();
    // Begins with the first spin in first gear and lasts until second gear or until the engine is
    // pushed past the red line, even if the tyres grip again before that.
    spinStart = (spin > 0 || spinStart) && gear == 1 && !busting;
    const float firstGearMPH = red / (ratios[0] * final * 60.0f) * 6.28318f * radius * 2.236f;

    // Engine
    if (limiter > 0 && gear == 0) throttle = 0;
    limiter -= dt;
    const float roadRPM =
        speed * 60.0f / ((radius + radius) * 3.14159f) * (gear == 0 ? 1.0f : ratios[gear - 1] * final);
    // Once lit it burns until the supply is used up, whatever the speed does.
    burning = (fire || fired) && nitrous > 0;
    if (burning) {
      fired = true;
      nitrous -= dt;
    }
    // Uses the engine speed of the step before; rpm is only brought up to date below.
    force = acceleration() * mass;
    bool runsAway = false;
    if (gear == 0) {
      rpm = car.OptimalLaunchRPM;
    } else {
      // The first step in gear. The engine speed at this moment decides about the extra wheel spin
      // for the rest of the run.
      if (!launched) {
        launched = true;
        shiftSpin();
        launchRPM = rpm;
      }
      // While the tyres spin and the road is slower than the engine, rpm climbs by itself and is
      // not held to the red line; only the gauge is.
      runsAway = spin > 0 && roadRPM < rpm;
      if (runsAway) {
        rpm += spin + 1.0f;
        gauge = Clamp(rpm + wobble, idle, red);
        // The needle trembles: from -82.5 up to 82.5 in steps of 20.625, then back to the bottom,
        // nine values in a round.
        wobble += 20.625f;
        if (wobble > 82.5f) wobble = -82.5f;
      } else {
        // With the clutch in, half the gap to the road's speed closes in each step: 4000 against
        // 3000 becomes 3500. With the clutch out rpm stays as it is.
        rpm = (roadRPM + (rpm - roadRPM) * 0.5f) * clutch + rpm * (1.0f - clutch);
      }
    }
    if (!runsAway) gauge = rpm = Clamp(rpm, idle, red);
    const float extra = burning && nitrous > 0 ? car.NitrousData.HorsePowerIncrease * 5252.0f / rpm : 0.0f;
    horsePower =
        rpm * (Sample(given.Torque, Clamp01((rpm - idle) / (trueRed - idle))) + extra) / 5252.0f * show;
    audio = Clamp01((gauge - idle) / (trueRed - idle));

    // Clutch, tyres
    if (gear != 0) clutch = Clamp01(clutch + dt / delay);
    wheels = speed * 60.0f / ((radius + radius) * 3.14159f);
    // May be negative here. The extra spin is added before the clamp, so spare grip uses up some
    // of it first.
    spin = force / tyreForce - 1.0f;
    // A launch speed without a penalty ends the matter for the whole run.
    if (penalty && gear != 0 && Sample(given.Penalty, (launchRPM - idle) / (trueRed - idle)) == 0)
      penalty = false;
    if (penalty && (gear == 1 || (gear == 2 && speed * 2.236f < firstGearMPH)))
      spin += Sample(given.Penalty, (launchRPM - spinFrom) / (spinTo - spinFrom));
    spin = Clamp(spin, 0.0f, 99999.9f);

    // Lights
    lights = (rpm - idle) * r;
    rating = 9;
    // No lights while the clutch is still coming in, or in the last gear, where there is no change
    // to wait for.
    if (gear != 0 && (clutch != 1 || gear == gears)) {
      lights = -1;
    } else {
      if (gear == 0) {
        early = (car.OptimalLaunchRPM - 450.0f - 2700.0f - idle) * r;
        good = (car.OptimalLaunchRPM - 450.0f - idle) * r;
        best = (car.OptimalLaunchRPM - 225.0f - idle) * r;
        bestEnd = (car.OptimalLaunchRPM + 225.0f - idle) * r;
        late = (car.OptimalLaunchRPM + 450.0f - idle) * r;
      } else if (spinStart) {
        // While the start spins, the lights follow the road speed instead of the engine. topSpeed
        // is that of the step before, as it is set further down.
        lights = Clamp01(speed * 2.236f / (topSpeed * 2.236f));
        early = 0.5f, good = 0.8f, best = 0.825f, bestEnd = 0.875f, late = 0.9f;
      } else {
        // Keeps the whole window below the red line: with red at 6600 the perfect change is at
        // most 6440, and late begins at 6590.
        if (perfectShift + 150.0f > red - 10.0f) perfectShift = red - 10.0f - 150.0f;
        early = (perfectShift - 150.0f - 900.0f - idle) * r;
        good = (perfectShift - 150.0f - idle) * r;
        best = (perfectShift - 75.0f - idle) * r;
        bestEnd = (perfectShift + 75.0f - idle) * r;
        late = (perfectShift + 150.0f - idle) * r;
      }
      if (lights > late || tooLate)
        rating = 8, region = 4;
      else if (lights > good)
        rating = lights >= best && lights <= bestEnd ? 7 : 6, region = 3;
      else if (lights > early)
        rating = 5, region = lights - early > (good - early) * 0.66f ? 2 : 1;
      else
        rating = 4, region = 0;
      // Replaces the rating from above with the four for the start: 0 too low, 1 good, 2 best, 3
      // too high.
      if (gear == 0)
        rating = lights > late ? 3 : lights > good ? (lights >= best && lights <= bestEnd ? 2 : 1) : 0;
      if (gear != 0) {
        // Stays set until the next change, even if rpm falls again. After half a second at this,
        // tooLate makes the rating 8 from the next step on.
        redTouched = redTouched || rpm >= red;
        if (redTouched) {
          lights = 1.5f;
          shiftTimer += dt;
          tooLate = tooLate || shiftTimer > 0.5f;
        }
      }
    }
    topSpeed = red / (final * (gear == 0 ? 0.0f : ratios[gear - 1]) * 60.0f) * 6.28318f * radius;

    // Forces and motion
    const float wanted = acceleration() * mass * clutch * loss;
    const float drag = speed * (dragFactor * speed);
    // Without this exception, friction would push a standing car backwards.
    const float friction = speed < 0.1f ? 0.0f : rolling;
    const float engineFriction = Clamp01(speed * (2.236f / 150.0f)) * 200.0f;
    const float limit = tyreForce * Sample(given.Grip, (spin - gripFrom) / (gripTo - gripFrom));
    // Limited both ways, since the force is negative when the engine brakes.
    const float drive = Clamp(wanted, -limit, limit);
    speed = speed + (((drive - drag) - friction) - engineFriction) * dt / mass;
    // Uses the speed that was just updated; with the old one the distance would differ in its last
    // bits and more.
    distance += speed * dt;
    position += speed * dt;
    if (spin > 0 && !busting) spinDistance += speed * dt;
    const float damping = car.ChassisData.LongitudinalBodyRollDamping;
    // Keeps a share of the old lean and takes the rest from this step's acceleration, so it needs
    // the speed from before the step.
    lean = damping * lean -
           (speed - before) / dt * (1.0f - damping) * car.ChassisData.LongitudinalBodyRollScaleFactor;
    const float s = speed * 2.236f / car.ChassisData.LongitudinalBodyRollScaleDownWithSpeed;
    lean *= 1.0f - Clamp01(s * s);
    turn = speed * dt / (radius * 6.28318f);
    maximum = std::fmax(maximum, speed * 2.236f);

    // Clock
    if (clock) {
      timer += dt;
      if (milestone < 4 && speed * 2.236f >= milestones[milestone]) {
        // The speed was passed somewhere within this step, so the time is set back by the excess
        // divided by the acceleration.
        times[milestone] = timer - (speed - milestones[milestone] * 0.44722718f) / ((speed - before) / dt);
        milestone++;
      }
      // Set back in the same way: 0.6 too far at a speed of 60 takes off 0.01. -1 means not
      // reached yet, so only the first crossing counts.
      if (distance >= 402.325f && quarter == -1) quarter = timer - (distance - 402.325f) / speed;
      if (distance >= 804.65f && half == -1) half = timer - (distance - 804.65f) / speed;
      if (distance >= 1609.3f && mile == -1) mile = timer - (distance - 1609.3f) / speed;
    }
    // The first step only allows inputs, and the second makes the start.
    if (zeroth) able = true;
    first = zeroth;
    zeroth = false;
  }
  // None of these is returned, so the compiler could otherwise leave out the work behind them and
  // the bare loop would do less than the car.
  benchmark::DoNotOptimize(horsePower + audio + turn + maximum + position + spinDistance + times[3] + wheels);
  benchmark::DoNotOptimize(region);
  return {distance, speed, quarter, lean, lights, perfect};
}

void QuarterMile(benchmark::State& state) {
  Car car;
  // One run goes ahead uncounted, so that memory taken only once is not held against the runs in
  // the loop.
  car.Run();
  const size_t before = allocations;
  for (auto _ : state) car.Run();
  if (allocations != before) state.SkipWithError("a run allocated memory");
}
BENCHMARK(QuarterMile)->Unit(benchmark::kMicrosecond);

void QuarterMileBare(benchmark::State& state) {
  Car car;
  car.Run();
  const Given given(car.Physics);
  // Checked before the loop, outside the measured time, and with exact comparison on purpose.
  const Finish bare = RunBare(given);
  const CarPhysics& run = car.Physics;
  if (bare.Distance != run.DistanceTravelled || bare.Speed != run.SpeedMS ||
      bare.Time != run.SpeedMileStoneTimer.QuarterMileTime() || bare.Lean != run.LongitudinalRollAmount ||
      bare.Perfect != run.GearChangeLogic.NumPerfectChanges)
    state.SkipWithError("the bare loop and the car disagree");
  for (auto _ : state) benchmark::DoNotOptimize(RunBare(given));
}
BENCHMARK(QuarterMileBare)->Unit(benchmark::kMicrosecond);

}  // namespace
