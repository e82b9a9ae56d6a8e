// What else an engine can tell of itself.
// Would be used by a screen that draws the curves of an engine, and the debug menu.
#include "cars/physics/engine.h"

#include "cars/physics/car_physics.h"

int Engine::HorsePowerAtIdle() const {
  return HorsePowerAt(IdleRPM);
}

float Engine::PeakTorqueOutputRPM(float increment) const {
  // A step of 0 would never end the loop. At the upper limit there are still two samples, 0 and
  // 0.99.
  increment = Clamp(increment, 0.01f, 0.99f);
  float peak = 0, peakRPM = IdleRPM;
  for (float n = 0; n < 1.0f; n += increment) {
    const float torque = TorqueCurve.EvaluateYValueAtNormalisedXValue(n);
    // Of equal peaks the first stays, and without any torque above 0 the answer is IdleRPM.
    if (!(torque > peak)) continue;
    peak = torque;
    // Here 0 stands for idle and 1 for the true red line: with 1000 and 7000, 0.5 means 4000.
    peakRPM = (TrueRedLineRPM - IdleRPM) * n + IdleRPM;
  }
  return peakRPM;
}

float Engine::MaxEngineRPMWithNoWheelSpin(float increment) const {
  increment = Clamp(increment, 0.01f, 0.99f);
  const float grip = mCar.Wheels.GetTotalPoweredTyreForce();
  float best = 0, bestRPM = IdleRPM;
  for (float n = 0; n < 1.0f; n += increment) {
    const float torque = TorqueCurve.EvaluateYValueAtNormalisedXValue(n);
    // Acceleration in first gear times mass is the force at the road; below the grip of the
    // powered tyres, the wheels hold.
    const float force = CalculateAccelerationAtRPMAndGear(n * TrueRedLineRPM, 1) * mCar.EffectiveMass();
    if (torque > best && force / grip < 1.0f && bestRPM <= RedLineRPM) {
      best = torque;
      bestRPM = n * TrueRedLineRPM;
    }
  }
  return bestRPM;
}

float Engine::CalculateWouldBeForceAtEachTyre() const {
  // Out of gear, the force is reckoned as if in first.
  const int gear = mCar.GearBox.CurrentGear > 0 ? mCar.GearBox.CurrentGear : 1;
  return CalculateAccelerationAtRPMAndGear(CurrentRPM, gear) * Throttle * mCar.EffectiveMass() *
         mCar.GearBox.Clutch / static_cast<float>(mCar.Wheels.NumPoweredWheels());
}
