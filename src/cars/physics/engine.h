// The engine of one car: its speed, which follows the throttle in neutral and the road in gear, its torque,
// and the nitrous that it burns.
#pragma once

#include "cars/physics/in_game_curve.h"

class CarPhysics;

class Engine {
 public:
  static constexpr float kNoAutoLaunch = -1;

  explicit Engine(CarPhysics& car) : mCar(car) {}

  void Initialise(float fettledEngineFactor);
  void ResetEngine();
  void OrderedUpdate();

  // m/s^2 in this step; negative when the road drives the engine past its red line.
  float CalculateAcceleration();
  void CalculateEngineForce();
  float CalculateAccelerationAtRPMAndGear(float rpm, int gear) const;
  float CalculateNitrousEffect() const;  // foot-pounds at the current RPM
  float GetNormlisedRPM(float rpm) const {
    const float normalised = (rpm - IdleRPM) / (TrueRedLineRPM - IdleRPM);
    return normalised < 0.0f ? 0.0f : normalised > 1.0f ? 1.0f : normalised;
  }

  // Horsepower as the player is told.
  float PowerFromTorque(float torque) const;
  float CurrentEnginePowerOutput() const {
    return PowerFromTorque(CurrentEngineRawEngineTorque() + CalculateNitrousEffect());
  }
  float CurrentEngineRawPowerOutput() const { return PowerFromTorque(CurrentEngineRawEngineTorque()); }
  float CurrentEngineRawEngineTorque() const;
  // Horsepower of the simulation, and where on the curve it lies. Each looks at the curve in steps of a share
  // of it.
  int CalculatePeakHorsePower() const;  // up to the red line
  int TruePeakHorsePower() const;       // up to the end of the curve
  int HorsePowerAtIdle() const;
  float PeakPowerRPM(float increment, bool useTrueRedLine) const;
  float PeakTorqueOutputRPM(float increment) const;
  float MaxEngineRPMWithNoWheelSpin(float increment) const;
  float CalculateWouldBeForceAtEachTyre() const;

  // Given for each step.
  float Throttle = 0;
  bool NitrousInput = false;

  // Limits. Upgrades raise the red line; the curve ends at the true one.
  float IdleRPM = 0, RedLineRPM = 0, TrueRedLineRPM = 0;
  InGameTorqueCurve TorqueCurve;
  bool SuperNitrousAvailable = false;
  float SuperNitrousFactor = 0;
  float NitrousTuneTimePercentChange = 0, NitrousTunePowerPercentChange = 0;
  float AutoLauchRPM = kNoAutoLaunch;  // held in neutral: how off-line runs launch

  // What the steps work out.
  float TargetRPM = 0, CurrentRPM = 0, LastFrameRPM = 0;
  float LaunchRPM = 0, LaunchWheelSpin = 0;  // when first gear went in
  float EngineForce = 0;                     // newtons
  float CurrentHorsePower = 0;
  float GaugeVisibleRPM = 0;  // wobbles while the wheels spin
  float NitrousTimeLeft = 0, NitrousTimeLeftAtStart = 0, NitrousHorsePowerIncrease = 0;
  bool BustingTheEngine = false;  // the road drives the engine past its red line
  bool HasLaunched = false;

 private:
  void ResetSuperNitrous();
  void BurnNitrous();
  void RevFreely();
  void Launch();
  void VaryVisibleRPMForWheelSpin();
  int HorsePowerAt(float rpm) const;

  CarPhysics& mCar;
  float mRevLimiterTimer = -1;  // seconds for which the throttle is still cut
  bool mNitrousInputAtAnyPointInRace = false;
  int mCachedPeakHorsePower = 0;
  bool mWobbleUpwards = false;
  float mWobble = 0;  // RPM
};
