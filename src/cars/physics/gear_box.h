// The gears and the clutch of one car. A shift opens the clutch, which then closes over the shift time; until
// it has, there is no other shift.
#pragma once

#include <vector>

#include "cars/physics/gear_box_data.h"

class CarPhysics;

class GearBox {
 public:
  explicit GearBox(CarPhysics& car) : mCar(car) {}

  void Initialise();
  void ResetGearBox();
  void OrderedUpdate();

  bool GearShiftUp();    // false when it is refused, as in the last gear or while a shift is closing
  bool GearShiftDown();  // first gear never goes back to neutral

  float GearRatio(int gear) const {  // 0 in neutral
    return gear < 1 || gear > NumGears ? 0.0f : mData->GearRatios[static_cast<size_t>(gear) - 1];
  }
  float GearRatioCurrent() const { return GearRatio(CurrentGear); }
  float GearRatioOld() const { return GearRatio(OldGear); }
  float GearRatioFinal() const { return mData->FinalGearRatio; }
  float CombinedGearRatio() const { return CurrentGear == 0 ? 1.0f : GearRatioCurrent() * GearRatioFinal(); }
  bool IsInNeutral() const { return CurrentGear == 0 && Clutch == 0; }
  bool IsGearShifting() const { return Clutch != 1; }
  bool IsInTopGear() const { return CurrentGear == NumGears; }
  int GetNextGear() const { return CurrentGear < NumGears ? CurrentGear + 1 : CurrentGear; }

  // mph at which to leave each gear, first gear first; always one for each gear.
  void SetOptimalGearChangeMPHArray(std::vector<float> speeds);
  const std::vector<float>& CalculatedOptimalGearChangeMPHArray() const { return mOptimalGearChangeMPH; }

  int CurrentGear = 0;  // 0 is neutral
  int OldGear = 0;
  int NumGears = 0;
  float Clutch = 0;  // 0 open, 1 closed

 private:
  CarPhysics& mCar;
  const GearBoxData* mData = nullptr;
  float mClutchDelay = 0;  // seconds, of the shift in progress
  std::vector<float> mOptimalGearChangeMPH;
};
