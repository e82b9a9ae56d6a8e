/*
 * Compares the engine's force with the grip of the driven tyres; the excess is the wheelspin.
 * CalculateWheelSpin does so at the moment of a shift up, while OrderedUpdate repeats it in each
 * step and adds a penalty that depends on the launch RPM.
 */
#include "cars/physics/wheels.h"

#include "cars/physics/car_physics.h"

static constexpr float kMostWheelSpin = 99999.9f;

void Wheels::Initialise(int fettleTyreGrip) {
  const TireData& tyres = mCar.TireData;
  // A flat curve replaces a missing one, since an empty curve would give a table of zeros and so
  // no grip at all.
  mWheelSpinVsGripCurve.SetFromAnimationCurve(
      tyres.WheelSpinGripCurve.Empty() ? Curve::Linear(0, 1, 1, 1) : tyres.WheelSpinGripCurve, 1);
  mWheelSpinVsAccelPenaltyCurve.SetFromAnimationCurve(tyres.RPMVsExtraWheelSpinCurve, 1);
  ExtraFettleGrip = fettleTyreGrip;
}

void Wheels::ResetWheels() {
  WheelsRPM = 0;
  WheelSpin = 0;
  mUseFakeWheelSpinVsRPMGraph = true;
}

void Wheels::OrderedUpdate() {
  WheelsRPM = PhysicsConstants::WheelRPMFromLinearSpeed(mCar.TireData.WheelRadius, mCar.SpeedMS);
  UpdateWheelSpin();
}

void Wheels::CalculateWheelSpin() {
  WheelSpin = 0;
  const float grip = GetTotalPoweredTyreForce();
  // With 8000 N of grip, a force of 10000 N gives 0.25.
  if (grip < mCar.Engine.EngineForce)
    WheelSpin = Clamp(mCar.Engine.EngineForce / grip - 1.0f, 0.0f, kMostWheelSpin);
}

void Wheels::UpdateWheelSpin() {
  const Engine& engine = mCar.Engine;
  const GearBox& gearBox = mCar.GearBox;
  // Not limited yet, so spare grip offsets the penalty: a force of 80% of the grip gives -0.2, and
  // a penalty of 0.5 leaves 0.3.
  WheelSpin = engine.EngineForce / GetTotalPoweredTyreForce() - 1.0f;
  if (mUseFakeWheelSpinVsRPMGraph && !gearBox.IsInNeutral()) {
    const float launch = (engine.LaunchRPM - engine.IdleRPM) / (engine.TrueRedLineRPM - engine.IdleRPM);
    // Only an exact 0 ends the penalty, which then stays off until ResetWheels.
    if (mWheelSpinVsAccelPenaltyCurve.EvaluateYValueAtNormalisedXValue(launch) == 0)
      mUseFakeWheelSpinVsRPMGraph = false;
  }
  const bool launching = gearBox.CurrentGear == 1 ||
                         (gearBox.CurrentGear == 2 && mCar.SpeedMPH() < mCar.FirstGearTheoreticalSpeedMPH);
  if (mUseFakeWheelSpinVsRPMGraph && launching)
    WheelSpin += mWheelSpinVsAccelPenaltyCurve.EvaluateAt(engine.LaunchRPM);
  WheelSpin = Clamp(WheelSpin, 0.0f, kMostWheelSpin);
}

int Wheels::NumPoweredWheels() const {
  return (mCar.TireData.RearAxleDriven ? 2 : 0) + (mCar.TireData.FrontAxleDriven ? 2 : 0);
}

float Wheels::GetTotalPoweredTyreForce() const {
  const float extra = mCar.IsUsingNitrous && SuperNitrousExtraGripAvailable
                          ? mCar.NitrousData.SuperNitrousExtraTyreGrip
                          : 0.0f;
  return static_cast<float>(NumPoweredWheels()) *
         ((mCar.TireData.TireGripMax + static_cast<float>(mCar.ConsumableTyreFactor) + extra +
           static_cast<float>(ExtraFettleGrip)) *
          mCar.TireData.RoadFrictionCoefficient);
}
