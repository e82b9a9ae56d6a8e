// The tyres of one car: how far the engine's force goes beyond their grip, and how much grip that leaves.
#pragma once

#include "cars/physics/in_game_curve.h"

class CarPhysics;

class Wheels {
 public:
  explicit Wheels(CarPhysics& car) : mCar(car) {}

  void Initialise(int fettleTyreGrip);
  void ResetWheels();
  void OrderedUpdate();
  void CalculateWheelSpin();  // of a launch or a shift up

  int NumPoweredWheels() const;
  float GetTotalPoweredTyreForce() const;  // newtons
  float EvaluateTyreGripFractionAtWheelSpin() const { return mWheelSpinVsGripCurve.EvaluateAt(WheelSpin); }

  float WheelsRPM = 0;
  float WheelSpin = 0;  // the engine's force over the tyres' grip, less 1; 0 while they hold
  bool SuperNitrousExtraGripAvailable = false;
  int ExtraFettleGrip = 0;  // newtons for each driven tyre

 private:
  void UpdateWheelSpin();

  CarPhysics& mCar;
  InGameWheelSpinVsTyreGripCurve mWheelSpinVsGripCurve;
  InGameWheelSpinVsAccelPenaltyCurve mWheelSpinVsAccelPenaltyCurve;
  bool mUseFakeWheelSpinVsRPMGraph = true;  // a launch at a good RPM switches the extra wheelspin off
};
