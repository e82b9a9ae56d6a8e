/*
 * Moves one car along the strip by summing forces and integrating them over StepTime.
 * RunCarPhysics takes the inputs, updates engine, gear box, wheels and shift logic in that order,
 * limits the engine's force by the grip, subtracts the resistances and hands the new speed to
 * MoveAt. The parts share state through the car they refer to, such as IsUsingNitrous, which
 * changes the mass. Initialise comes first, then ResetPhysics; gear changes are ignored until
 * RaceStartedEventHandler has been called.
 */
#include "cars/physics/car_physics.h"

// Members refer to the car that holds them, and read nothing of it before Initialise.
CarPhysics::CarPhysics()
    : Engine(*this), GearBox(*this), Wheels(*this), GearChangeLogic(*this), SpeedMileStoneTimer(*this) {}

void CarPhysics::Initialise(const CarGearChangeLightRangesData& gearLights) {
  Engine.Initialise(FettledEngineFactor);
  Wheels.Initialise(FettledTyreFactor);
  GearBox.Initialise();
  NitrousAvailable = NitrousData.Duration > 0;
  SpeedMileStoneTimer.Reset();
  IsUsingNitrous = false;
  GearChangeLogic.Initialise(gearLights);
}

void CarPhysics::ResetPhysics() {
  DriveForceMagnitude = 0;
  DistanceTravelled = Velocity = SpeedMS = PreviousFrameSpeedMS = 0;
  HasHadWheelSpinStart = HasUsedNitrous = IsUsingNitrous = false;
  GearBox.ResetGearBox();
  Engine.ResetEngine();
  Wheels.ResetWheels();
  mAbleToStart = false;
  MaxSpeedMPH = 0;
  WheelSpinDistance = 0;
  DriverInputs = {};
  SpeedMileStoneTimer.Reset();
  mStartTimer = true;
  NormalisedRPMForAudio = 0;
  // This and the drag factor are fixed here, so a change to the chassis or tyre data needs another
  // reset to be felt. The default 1.78 by 1.28 m gives a front of about 1.94 m^2.
  mCachedRollingFrictionMagnitude =
      ChassisData.Mass * PhysicsConstants::GRAVITY * TireData.RollingFrictionCoefficient;
  // The front of a car fills 85 % of its width and height.
  mCachedDragCoefficient = ChassisData.Width * 0.85f * ChassisData.Height *
                           (ChassisData.DragCoefficient * 0.5f * PhysicsConstants::AIR_DENSITY);
  GearChangeLogic.Setup();
  WheelAngleDelta = 0;
}

void CarPhysics::HandleInputs() {
  Engine.Throttle = DriverInputs.Throttle;
  Engine.NitrousInput = DriverInputs.Nitrous;
  if (DriverInputs.Nitrous) HasUsedNitrous = true;
  if (!mAbleToStart) return;
  if (DriverInputs.GearChangeDown && GearBox.GearShiftDown()) {
    Engine.BustingTheEngine = false;
    GearChangeLogic.GearDown();
  }
  if (!DriverInputs.GearChangeUp) return;
  // Comes before the gear box is asked, so a shift that it refuses starts the clock too.
  if (mStartTimer) {
    mStartTimer = false;
    SpeedMileStoneTimer.Begin();
  }
  if (GearBox.GearShiftUp()) {
    Engine.BustingTheEngine = false;
    GearChangeLogic.GearUp(GearBox.CurrentGear == 1);
  }
}

void CarPhysics::RunCarPhysics() {
  HandleInputs();
  // Uses the wheel spin of the previous step, as the wheels are updated further down. Once set, it
  // lasts until the car leaves first gear or over-revs.
  HasHadWheelSpinStart =
      (Wheels.WheelSpin > 0 || HasHadWheelSpinStart) && GearBox.CurrentGear == 1 && !Engine.BustingTheEngine;
  FirstGearTheoreticalSpeedMPH =
      CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
          Engine.RedLineRPM, GearBox.GearRatio(1) * GearBoxData.FinalGearRatio, TireData.WheelRadius) *
      PhysicsConstants::METRES_SEC_TO_MPH;
  // Has to run before the forces below: it settles the RPM and IsUsingNitrous, on which both the
  // torque and EffectiveMass depend.
  Engine.OrderedUpdate();
  NormalisedRPMForAudio = Engine.GetNormlisedRPM(Engine.GaugeVisibleRPM);
  NitrousAvailable = Engine.NitrousTimeLeft > 0;
  GearBox.OrderedUpdate();
  Wheels.OrderedUpdate();
  GearChangeLogic.OrderedUpdate();
  TheoreticalMaxSpeedForThisGear = CarPhysicsCalculations::CalculateTheoreticalTopSpeedForThisGear(
      Engine.RedLineRPM, GearBoxData.FinalGearRatio * GearBox.GearRatioCurrent(), TireData.WheelRadius);

  // While the engine pulls, its acceleration was divided by this same mass, so the mass cancels
  // out and torque over wheel radius remains.
  WantedDriveForceMagnitude =
      Engine.CalculateAcceleration() * EffectiveMass() * GearBox.Clutch * TransmissionPowerLossMultiplier;
  const float drag = Velocity * (mCachedDragCoefficient * Velocity);
  // Left out near standstill, where a constant force would push a resting car backwards.
  const float rollingFriction = Velocity < 0.1f ? 0.0f : mCachedRollingFrictionMagnitude;
  // Grows up to 200 N at 150 mph.
  const float engineFriction = Clamp01(SpeedMS * 0.014906667f) * 200.0f;
  const float grip = Wheels.GetTotalPoweredTyreForce() * Wheels.EvaluateTyreGripFractionAtWheelSpin();
  // The tyres limit both directions, so the braking of an over-revved engine is capped as well.
  DriveForceMagnitude = Clamp(WantedDriveForceMagnitude, -grip, grip);

  // Both old speeds are kept before MoveAt overwrites them; the lean and the estimate of the
  // finish time derive the acceleration from them.
  LastVelocity = Velocity;
  PreviousFrameSpeedMS = SpeedMS;
  MoveAt(Velocity +
         (DriveForceMagnitude - drag - rollingFriction - engineFriction) * StepTime / EffectiveMass());
  CalculateWeightTransfer();
  UpdateVisualWheels();
  MaxSpeedMPH = std::fmax(MaxSpeedMPH, SpeedMPH());
  SpeedMileStoneTimer.OrderedUpdate();
}

void CarPhysics::MoveAt(float speed) {
  Velocity = SpeedMS = speed;
  const float distance = speed * StepTime;
  PreviousFrameDistanceTravelled = DistanceTravelled;
  DistanceTravelled += distance;
  Position.z += distance;
  if (Wheels.WheelSpin > 0 && !Engine.BustingTheEngine) WheelSpinDistance += distance;
}

void CarPhysics::CalculateWeightTransfer() {
  float acceleration = (Velocity - LastVelocity) / StepTime;
  if (IsUsingNitrous && Engine.SuperNitrousAvailable) acceleration *= 2.0f;
  const float kept = ChassisData.LongitudinalBodyRollDamping;
  // With the defaults, a steady 10 m/s^2 leans the body by 0.204 degrees in the first step and on
  // towards 3.4, before the scaling by speed.
  LongitudinalRollAmount = kept * LongitudinalRollAmount -
                           acceleration * (1.0f - kept) * ChassisData.LongitudinalBodyRollScaleFactor;
  const float speed = SpeedMPH() / ChassisData.LongitudinalBodyRollScaleDownWithSpeed;
  // At 75 of 150 mph the factor is 0.75. It acts on the stored lean, so it compounds from step to
  // step.
  LongitudinalRollAmount *= 1.0f - Clamp01(speed * speed);
}

void CarPhysics::UpdateVisualWheels() {
  WheelAngleDelta = SpeedMS * StepTime / (TireData.WheelRadius * PhysicsConstants::TWO_PI);
}

void CarPhysics::RunPreCountdownCarPhysics() {
  // A share of the RPM range for each step, at the rate at which RevFreely climbs. The engine's
  // own RPM isn't touched.
  const float change = EngineData.EngineRevRate / (Engine.TrueRedLineRPM - Engine.IdleRPM) * 1.5f * StepTime;
  NormalisedRPMForAudio = Clamp01(NormalisedRPMForAudio + (DriverInputs.Throttle > 0 ? change : -change));
  UpdateVisualWheels();
}

// Engine, gears and lean stay as they were; only movement, wheels, top speed and clock go on.
void CarPhysics::InterpolatePosition(float interpolatedSpeed) {
  PreviousFrameSpeedMS = SpeedMS;
  MoveAt(interpolatedSpeed);
  UpdateVisualWheels();
  MaxSpeedMPH = std::fmax(MaxSpeedMPH, SpeedMPH());
  SpeedMileStoneTimer.OrderedUpdate();
}

void CarPhysics::DebugAddToPosition(float distance) {
  DistanceTravelled += distance;
  Position.z += distance;
}
