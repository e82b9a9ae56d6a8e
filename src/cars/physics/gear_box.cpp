/*
 * Steps the car through its gears: a shift opens the clutch at once, and OrderedUpdate closes it a
 * little in each step.
 */
#include "cars/physics/gear_box.h"

#include "cars/physics/car_physics.h"

void GearBox::Initialise() {
  mData = &mCar.GearBoxData;
  NumGears = static_cast<int>(mData->GearRatios.size());
  mOptimalGearChangeMPH.resize(mData->GearRatios.size());
}

void GearBox::ResetGearBox() {
  CurrentGear = OldGear = 0;
  Clutch = 0;
}

void GearBox::OrderedUpdate() {
  // Neutral keeps the clutch at 0, which IsInNeutral relies on.
  if (CurrentGear != 0) Clutch = Clamp01(Clutch + CarPhysics::StepTime / mClutchDelay);
}

bool GearBox::GearShiftUp() {
  // The clutch is open in neutral too, so testing it there would refuse the launch.
  if (CurrentGear == NumGears || (CurrentGear > 0 && IsGearShifting())) return false;
  Clutch = 0;
  mClutchDelay = CurrentGear == 0 ? mData->ClutchDelayFirstGear : mData->ClutchDelay;
  OldGear = CurrentGear++;
  // The force comes first because CalculateWheelSpin reads it.
  mCar.Engine.CalculateEngineForce();
  mCar.Wheels.CalculateWheelSpin();
  return true;
}

bool GearBox::GearShiftDown() {
  if (CurrentGear < 2 || IsGearShifting()) return false;
  Clutch = 0;
  mClutchDelay = mData->ClutchDelay;
  OldGear = CurrentGear--;
  return true;
}

void GearBox::SetOptimalGearChangeMPHArray(std::vector<float> speeds) {
  mOptimalGearChangeMPH = std::move(speeds);
  mOptimalGearChangeMPH.resize(mData->GearRatios.size());
}
