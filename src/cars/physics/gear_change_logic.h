// Judges launches and gear changes: the lights that show when to change, the rating of a change made now, and
// how many there were of each kind.
#pragma once

#include <utility>

#include "cars/physics/car_gear_change_light_ranges_data.h"
#include "engine/base/reflect.h"
#include "engine/object/event.h"

class CarPhysics;

ENUM(GearChangeRating, SlowLaunch, GoodLaunch, PerfectLaunch, WheelspinLaunch, VeryEarly, Early, Good,
     Perfect, Late, NotSet)
ENUM(RPMRegion, NotReady, NearlyReady, Ready, Now, Late, NotSet)

class GearChangeLogic {
 public:
  // The lights. Engine speeds are shares of the way from idle to the red line; in first gear after a
  // wheelspin launch they are shares of the speed that the gear reaches.
  struct OutputState {
    static constexpr int numberOfBlueLights = 3;

    float normalisedLightsNumber = 0;  // -1: off; 1.5: all on
    float earlyGearStartNumber = 0;
    float goodGearStartNumber = 0;
    float lateGearStartNumber = 0;
    float perfectGearStartNumber = 0;
    float perfectGearEndNumber = 0;
    bool inNeutralGear = false;

    // How many of the five are lit, and whether the perfect one is, which never shows at the launch.
    std::pair<int, bool> CalculateNumberOfActiveLights() const;
    static float NormalisedToRevs(const CarPhysics& car, float normalisedRevs);
    bool IsPerfect() const {
      return normalisedLightsNumber >= perfectGearStartNumber &&
             normalisedLightsNumber <= perfectGearEndNumber;
    }
  };

  explicit GearChangeLogic(CarPhysics& car) : mCar(car) {}

  void Initialise(const CarGearChangeLightRangesData& bands) { mBands = bands; }
  void Setup();
  void Reset();
  void OrderedUpdate();
  void GearUp(bool isChangeFromNeutralToFirst);  // the gearbox has shifted already
  void GearDown();

  const OutputState& State() const { return mState; }

  Event<GearChangeRating> FireGearChangeUpEvent;
  Event<> FireGearChangeDownEvent;
  Event<RPMRegion, bool> FireEnterRPMRegionEvent;  // and whether the car races, or waits on the grid

  int NumGearChanges = 0;  // without the launch
  int NumPerfectChanges = 0, NumEarlyChanges = 0, NumGoodChanges = 0, NumLateChanges = 0;
  bool DidGreatLaunch = false;
  GearChangeRating Launch = GearChangeRating::NotSet;

 private:
  float RPMForLights() const;
  void CalculateForLaunch();
  void CalculateForRace();
  void CalculateWheelSpinStart();
  void CalculateChangeGearRating();
  void RateLaunch();
  void WatchRedLine();
  void FireRPMRegionEvents();
  void EnterGear();
  void Count(GearChangeRating rating);
  void CalculateOptimalShiftPoint();

  CarPhysics& mCar;
  CarGearChangeLightRangesData mBands;
  OutputState mState;
  GearChangeRating mRating = GearChangeRating::NotSet;  // of a change made now
  RPMRegion mRegion = RPMRegion::NotSet, mOldRegion = RPMRegion::NotSet;
  float mRPMForPerfectShift = 0;
  float mRPMRangeReciprocal = 0;
  bool mRedlineTouched = false;  // in this gear
  bool mShouldShowLateMessage = false;
  float mShiftTimer = 0;  // seconds since the red line was first touched in this gear
};
