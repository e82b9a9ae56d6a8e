/*
 * Works out RPM, nitrous, drive force and horsepower for the car that holds the engine.
 * OrderedUpdate takes the road speed of the last step, burns nitrous, then moves CurrentRPM in one
 * of three ways: free revving in neutral, running away while the wheels spin, or following the
 * road through the clutch. CalculateAcceleration turns the RPM into a push, but also arms the rev
 * limiter and marks an over-revved engine, so calling it changes state. Initialise has to precede
 * ResetEngine, which starts from its curve and idle RPM.
 */
#include "cars/physics/engine.h"

#include "cars/physics/car_physics.h"

void Engine::Initialise(float fettledEngineFactor) {
  TorqueCurve.SetFromAnimationCurve(mCar.EngineData.BaseTorqueCurve, fettledEngineFactor);
  TrueRedLineRPM = RedLineRPM = TorqueCurve.MaxX();
  IdleRPM = TorqueCurve.MinX();
  // Tuning and super nitrous are cleared here and read in ResetEngine, so their values have to be
  // set between the two calls.
  NitrousTuneTimePercentChange = NitrousTunePowerPercentChange = 0;
  SuperNitrousAvailable = false;
  SuperNitrousFactor = 0;
}

void Engine::ResetEngine() {
  AutoLauchRPM = kNoAutoLaunch;
  // Below zero means that the limiter may be armed; above zero it is cutting the throttle.
  mRevLimiterTimer = -1;
  HasLaunched = false;
  LaunchWheelSpin = 0;
  mNitrousInputAtAnyPointInRace = false;
  TargetRPM = CurrentRPM = GaugeVisibleRPM = LastFrameRPM = IdleRPM;
  NitrousInput = false;
  Throttle = 0;
  BustingTheEngine = false;
  LaunchRPM = 0;
  mWobbleUpwards = false;
  mWobble = 0;
  const NitrousData& nitrous = mCar.NitrousData;
  // A tune of 25 makes 5 s out of 4 s.
  NitrousTimeLeftAtStart = NitrousTimeLeft =
      nitrous.Duration * (NitrousTuneTimePercentChange / 100.0f + 1.0f);
  NitrousHorsePowerIncrease = nitrous.HorsePowerIncrease * (NitrousTunePowerPercentChange / 100.0f + 1.0f);
  // Comes after the normal values because super nitrous, if available, replaces both of them,
  // without the tuning.
  ResetSuperNitrous();
  mCachedPeakHorsePower = CalculatePeakHorsePower();
}

void Engine::ResetSuperNitrous() {
  if (!SuperNitrousAvailable) return;
  const NitrousData& nitrous = mCar.NitrousData;
  NitrousTimeLeft = NitrousTimeLeftAtStart = nitrous.SuperNitrousDuration * SuperNitrousFactor;
  NitrousHorsePowerIncrease = nitrous.SuperNitrousHorsePowerIncrease * SuperNitrousFactor;
}

void Engine::OrderedUpdate() {
  const GearBox& gearBox = mCar.GearBox;
  LastFrameRPM = CurrentRPM;
  // In neutral the limiter cuts the throttle until its timer runs out, so the RPM bounces below
  // the red line.
  if (mRevLimiterTimer > 0 && gearBox.IsInNeutral()) Throttle = 0;
  Throttle = Clamp01(Throttle);
  mRevLimiterTimer -= CarPhysics::StepTime;
  const float wheelRPM = PhysicsConstants::WheelRPMFromLinearSpeed(mCar.TireData.WheelRadius, mCar.SpeedMS);
  const float roadRPM = wheelRPM * gearBox.CombinedGearRatio();
  TargetRPM = Clamp(RedLineRPM * Throttle, IdleRPM, RedLineRPM);
  // Comes before the force, which depends on whether nitrous burns in this step.
  BurnNitrous();
  CalculateEngineForce();

  if (gearBox.IsInNeutral()) {
    RevFreely();
  } else {
    if (!HasLaunched) Launch();
    if (mCar.Wheels.WheelSpin > 0 && roadRPM < CurrentRPM) {
      // The engine runs away from the road, also past its red line.
      CurrentRPM += mCar.Wheels.WheelSpin + 1.0f;
      VaryVisibleRPMForWheelSpin();
      CurrentHorsePower = CurrentEnginePowerOutput();
      return;
    }
    const float clutch = gearBox.Clutch;
    // With the clutch fully closed, half of the gap to the road goes in each step: 6000 against
    // 4000 becomes 5000, then 4500. A clutch of 0.5 makes it 5500 at first, and 0 leaves the RPM
    // alone.
    CurrentRPM = (roadRPM + (CurrentRPM - roadRPM) * 0.5f) * clutch + CurrentRPM * (1.0f - clutch);
  }
  CurrentRPM = Clamp(CurrentRPM, IdleRPM, RedLineRPM);
  GaugeVisibleRPM = CurrentRPM;
  CurrentHorsePower = CurrentEnginePowerOutput();
}

// Once fired, a bottle that is not continuous burns until it is empty.
void Engine::BurnNitrous() {
  mCar.IsUsingNitrous = false;
  const bool wanted = NitrousInput || (!mCar.NitrousData.IsContinuous && mNitrousInputAtAnyPointInRace);
  if (!wanted || !(NitrousTimeLeft > 0)) return;
  mNitrousInputAtAnyPointInRace = true;
  // The last step can take the time to zero or below. IsUsingNitrous still holds for it, but
  // CalculateNitrousEffect then adds no torque.
  NitrousTimeLeft -= CarPhysics::StepTime;
  mCar.IsUsingNitrous = true;
}

void Engine::RevFreely() {
  const float revRate = mCar.EngineData.EngineRevRate;
  if (TargetRPM > CurrentRPM) {
    CurrentRPM += revRate * 1.5f * CarPhysics::StepTime;
  } else {
    // The revs fall more slowly lower down: with idle at 1000 and the red line at 8000, 4500 gives
    // 0.5, raised to 0.6, so 0.36 of the full rate.
    const float k = Clamp((CurrentRPM - IdleRPM) / (RedLineRPM - IdleRPM), 0.6f, 1.0f);
    CurrentRPM -= CarPhysics::StepTime * k * k * revRate;
  }
  if (AutoLauchRPM != kNoAutoLaunch) CurrentRPM = AutoLauchRPM;
}

// Runs once, in the first step in gear. The throttle is forced open and the force worked out again
// before the wheel spin is taken. The stored spin is what AIPlayer::HasLaunched goes by.
void Engine::Launch() {
  HasLaunched = true;
  Throttle = 1;
  CalculateEngineForce();
  mCar.Wheels.CalculateWheelSpin();
  LaunchWheelSpin = mCar.Wheels.WheelSpin;
  LaunchRPM = CurrentRPM;
}

float Engine::CalculateAcceleration() {
  const GearBox& gearBox = mCar.GearBox;
  // The timer has to have run out first, or holding the red line would keep restarting it.
  if (CurrentRPM >= RedLineRPM && mRevLimiterTimer < 0 && gearBox.IsInNeutral())
    mRevLimiterTimer = mCar.EngineData.RevLimiterTime * 0.25f;
  const float over = PhysicsConstants::WheelRPMFromLinearSpeed(mCar.TireData.WheelRadius, mCar.SpeedMS) *
                         gearBox.CombinedGearRatio() -
                     RedLineRPM;
  if (over > 0) {
    // Stays set until a gear change succeeds in CarPhysics::HandleInputs.
    if (!gearBox.IsInNeutral() && !gearBox.IsGearShifting()) BustingTheEngine = true;
    // Past the red line the drive is gone and, after the first 50 RPM, a brake sets in that is
    // full at 550. At 300 over, a peak of 400 hp gives 0.5 * 400 * -0.5 = -100.
    return Clamp01((over - 50.0f) / 500.0f) * static_cast<float>(mCachedPeakHorsePower) * -0.5f;
  }
  return CalculateAccelerationAtRPMAndGear(CurrentRPM, gearBox.CurrentGear) * Throttle;
}

void Engine::CalculateEngineForce() {
  EngineForce = CalculateAcceleration() * mCar.EffectiveMass();
}

float Engine::CalculateAccelerationAtRPMAndGear(float rpm, int gear) const {
  const float torque = CarPhysicsCalculations::EvaluateTorqueAtWheelAtThisRPM(
      TorqueCurve, GetNormlisedRPM(rpm), CalculateNitrousEffect(),
      mCar.GearBox.GearRatio(gear) * mCar.GearBoxData.FinalGearRatio);
  return torque / (mCar.TireData.WheelRadius * mCar.EffectiveMass());
}

float Engine::CalculateNitrousEffect() const {
  if (!mCar.IsUsingNitrous || !(NitrousTimeLeft > 0)) return 0;
  // The same horsepower means less torque at higher RPM: twice the RPM halves what is added.
  return NitrousHorsePowerIncrease * PhysicsConstants::TORQUE_HORSEPOWER_CONVERSION / CurrentRPM;
}

// While the wheels spin, the needle swings by half of kWobbleWidth to either side, each way in kWobbleSteps.
void Engine::VaryVisibleRPMForWheelSpin() {
  constexpr float kWobbleWidth = 165.0f;
  constexpr int kWobbleSteps = 4;
  constexpr float half = kWobbleWidth * 0.5f;
  constexpr float step = half / kWobbleSteps;
  GaugeVisibleRPM = CurrentRPM + mWobble;
  // Half the width is 82.5 and a step 20.625. Going down from 0, the fourth step reaches -82.5;
  // the fifth overshoots, is put back just inside and turns round.
  mWobble += mWobbleUpwards ? step : -step;
  if (mWobble > half) {
    mWobble = half - 0.001f;
    mWobbleUpwards = !mWobbleUpwards;
  }
  if (mWobble < -half) {
    mWobble = -half + 0.001f;
    mWobbleUpwards = !mWobbleUpwards;
  }
  GaugeVisibleRPM = Clamp(GaugeVisibleRPM, IdleRPM, RedLineRPM);
}

// Applies the display ratio, which HorsePowerAt leaves out.
float Engine::PowerFromTorque(float torque) const {
  return CurrentRPM * torque / PhysicsConstants::TORQUE_HORSEPOWER_CONVERSION * mCar.HorsePowerDisplayRatio;
}

float Engine::CurrentEngineRawEngineTorque() const {
  return TorqueCurve.EvaluateYValueAtNormalisedXValue(GetNormlisedRPM(CurrentRPM));
}

int Engine::HorsePowerAt(float rpm) const {
  return TruncateToInt(std::floor(rpm * TorqueCurve.EvaluateYValueAtNormalisedXValue(GetNormlisedRPM(rpm)) /
                                  PhysicsConstants::TORQUE_HORSEPOWER_CONVERSION));
}

int Engine::CalculatePeakHorsePower() const {
  return HorsePowerAt(PeakPowerRPM(0.01f, false));
}
int Engine::TruePeakHorsePower() const {
  return HorsePowerAt(PeakPowerRPM(0.01f, true));
}

float Engine::PeakPowerRPM(float increment, bool useTrueRedLine) const {
  // An increment of zero would keep the search below from ending.
  increment = Clamp(increment, 0.01f, 0.99f);
  const float limit = useTrueRedLine ? TrueRedLineRPM : RedLineRPM;
  float peak = 0, peakRPM = 0;
  for (float n = 0; n < 1.0f; n += increment) {
    const float rpm = (TrueRedLineRPM - IdleRPM) * n + IdleRPM;
    const float power = rpm * TorqueCurve.EvaluateYValueAtNormalisedXValue(n) /
                        PhysicsConstants::TORQUE_HORSEPOWER_CONVERSION;
    // The samples span the range up to the true red line, and the limit only drops those above it.
    // On equal power the lower RPM stays. From 1000 to 8000, an increment of 0.01 places them 70
    // RPM apart, so the peak is that coarse.
    if (power > peak && rpm <= limit) {
      peak = power;
      peakRPM = rpm;
    }
  }
  return peakRPM;
}
