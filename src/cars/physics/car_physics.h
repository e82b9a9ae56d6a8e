// The simulation of one car on a straight strip, and the only thing that moves it: forces along the strip,
// one step after another. Whoever drives the car sets DriverInputs before each step. It knows no scene, sound
// or window, so that a whole race can also be run at once.
#pragma once

#include "cars/physics/car_physics_calculations.h"
#include "cars/physics/chassis_data.h"
#include "cars/physics/driver_inputs.h"
#include "cars/physics/e_car_tier.h"
#include "cars/physics/engine.h"
#include "cars/physics/engine_data.h"
#include "cars/physics/gear_box.h"
#include "cars/physics/gear_change_logic.h"
#include "cars/physics/nitrous_data.h"
#include "cars/physics/speed_mile_stone_timer.h"
#include "cars/physics/tire_data.h"
#include "cars/physics/wheels.h"
#include "engine/base/maths.h"

class CarPhysics {
 public:
  // Seconds in a step. The scene keeps it at the length of its own fixed step, which slow motion shortens.
  static inline float StepTime = 0.02f;

  CarPhysics();
  CarPhysics(const CarPhysics&) = delete;
  CarPhysics& operator=(const CarPhysics&) = delete;

  // Once, when the data blocks and the factors are in place.
  void Initialise(const CarGearChangeLightRangesData& gearLights);
  void ResetPhysics();  // back to the start line, at rest
  void RaceStartedEventHandler() { mAbleToStart = true; }
  void HandleInputs();
  void RunCarPhysics();                               // one step
  void RunPreCountdownCarPhysics();                   // only revs and wheels, for show on the grid
  void InterpolatePosition(float interpolatedSpeed);  // a step at a given speed (m/s), without forces
  void DebugAddToPosition(float distance);

  float SpeedMPH() const { return SpeedMS * PhysicsConstants::METRES_SEC_TO_MPH; }
  float SpeedKPH() const { return SpeedMS * PhysicsConstants::METRES_SEC_TO_KPH; }
  float EffectiveMass() const {
    return IsUsingNitrous ? ChassisData.Mass - ConsumableNitrousBodyFactor : ChassisData.Mass;
  }
  const GearChangeLogic::OutputState& GearChangeState() const { return GearChangeLogic.State(); }

  // ---- What makes this car: its own copies, which upgrades change.
  ::EngineData EngineData;
  ::GearBoxData GearBoxData;
  ::TireData TireData;
  ::ChassisData ChassisData;
  ::NitrousData NitrousData;
  eCarTier CarTier = eCarTier::TIER_1;
  float OptimalLaunchRPM = 0;
  float TransmissionPowerLossMultiplier = 1;  // share of the drive force that reaches the road
  float HorsePowerDisplayRatio = 1;           // horsepower as shown for one of the simulation's
  float FettledEngineFactor = 1;              // on the whole torque curve
  int FettledTyreFactor = 0;                  // newtons for each driven tyre, as the next
  int ConsumableTyreFactor = 0;
  float ConsumableNitrousBodyFactor = 0;  // kilograms taken off while nitrous burns

  ::DriverInputs DriverInputs;

  // ---- The car in its present step.
  ::Engine Engine;
  ::GearBox GearBox;
  ::Wheels Wheels;
  ::GearChangeLogic GearChangeLogic;
  ::SpeedMileStoneTimer SpeedMileStoneTimer;

  float SpeedMS = 0, PreviousFrameSpeedMS = 0;
  float Velocity = 0, LastVelocity = 0;
  float DistanceTravelled = 0, PreviousFrameDistanceTravelled = 0;
  Vector3 Position{0};  // z runs along the strip
  float MaxSpeedMPH = 0;
  float FirstGearTheoreticalSpeedMPH = 0;
  float TheoreticalMaxSpeedForThisGear = 0;  // m/s; infinite in neutral
  float WheelAngleDelta = 0;                 // turns in the last step
  float LongitudinalRollAmount = 0;          // degrees, negative while the car gains speed
  float NormalisedRPMForAudio = 0;
  float WheelSpinDistance = 0;
  float DriveForceMagnitude = 0;        // newtons that reach the road
  float WantedDriveForceMagnitude = 0;  // the same without the limit of the tyres
  bool HasHadWheelSpinStart = false;    // and is still in first gear
  bool IsUsingNitrous = false;
  bool NitrousAvailable = false;
  bool HasUsedNitrous = false;

 private:
  void MoveAt(float speed);
  void CalculateWeightTransfer();
  void UpdateVisualWheels();

  bool mAbleToStart = false;
  bool mStartTimer = false;          // the clock starts with the first gear-up request
  float mCachedDragCoefficient = 0;  // of the squared speed
  float mCachedRollingFrictionMagnitude = 0;
};
