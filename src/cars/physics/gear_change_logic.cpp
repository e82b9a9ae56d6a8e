/*
 * Places the engine speed, or the road speed after a wheelspin start, on a scale and compares it
 * in each step with bands for early, good, perfect and late. OrderedUpdate sets the bands first
 * and rates the position after that; while a shift is closing and in top gear there is no rating.
 * GearUp counts the rating that the last step left. Both GearUp and GearDown then work out the
 * shift point of the gear just entered, so the gearbox must have shifted before they are called.
 */
#include "cars/physics/gear_change_logic.h"

#include "cars/physics/car_physics.h"

static constexpr float kPerfectShiftTimeTolerance = 0.5f;  // seconds at the red line before a change is late
static constexpr float kLightsOff = -1;
static constexpr float kAllLights = 1.5f;

void GearChangeLogic::Setup() {
  // The launch and race bands are scaled by this, so the engine's idle and red line must be set
  // before Setup, and a change of either needs another Setup.
  mRPMRangeReciprocal = 1.0f / (mCar.Engine.RedLineRPM - mCar.Engine.IdleRPM);
  Reset();
}

void GearChangeLogic::Reset() {
  NumGearChanges = NumPerfectChanges = NumEarlyChanges = NumGoodChanges = NumLateChanges = 0;
  DidGreatLaunch = false;
  Launch = mRating = GearChangeRating::NotSet;
  EnterGear();
}

// Leaves mRating alone, because GearUp still reads it after this call. With both regions at
// NotSet, the first rating in the new gear fires a region event even if the region is the one that
// the old gear ended in.
void GearChangeLogic::EnterGear() {
  mRedlineTouched = mShouldShowLateMessage = false;
  mShiftTimer = 0;
  mRegion = mOldRegion = RPMRegion::NotSet;
}

void GearChangeLogic::OrderedUpdate() {
  const GearBox& gearBox = mCar.GearBox;
  mState.normalisedLightsNumber = (RPMForLights() - mCar.Engine.IdleRPM) * mRPMRangeReciprocal;
  mState.inNeutralGear = gearBox.CurrentGear == 0;
  mRating = GearChangeRating::NotSet;
  if (gearBox.IsInNeutral()) {
    CalculateForLaunch();
    // Needed here for the region and its event; RateLaunch then replaces the rating with one of a
    // launch.
    CalculateChangeGearRating();
    RateLaunch();
  } else if (gearBox.IsGearShifting() || gearBox.IsInTopGear()) {
    mState.normalisedLightsNumber = kLightsOff;
  } else {
    if (mCar.HasHadWheelSpinStart)
      CalculateWheelSpinStart();
    else
      CalculateForRace();
    // Rated before WatchRedLine raises the lights to 1.5. The other way round, that value would
    // count as late at once, without the half second of grace.
    CalculateChangeGearRating();
    WatchRedLine();
  }
}

// Wheels that spin keep the revs up: those of the road tell when a change is due.
float GearChangeLogic::RPMForLights() const {
  if (mCar.GearBox.IsInNeutral()) return mCar.Engine.CurrentRPM;
  return std::fmin(mCar.Engine.CurrentRPM, mCar.Wheels.WheelsRPM * mCar.GearBox.CombinedGearRatio());
}

// With idle at 1000, the red line at 7000, an optimal launch at 4000, a window of 600 and a
// perfect fraction of 0.5, good runs from 3700 to 4300 RPM, which is 0.45 to 0.55, and perfect
// from 0.475 to 0.525.
void GearChangeLogic::CalculateForLaunch() {
  const float optimal = mCar.OptimalLaunchRPM;
  const float idle = mCar.Engine.IdleRPM;
  const float good = 0.5f * mBands.GoodLaunchRPMWindow;
  const float perfect = 0.5f * mBands.GoodLaunchRPMWindow * mBands.LaunchPerfectBandFraction;
  mState.goodGearStartNumber = (optimal - good - idle) * mRPMRangeReciprocal;
  mState.lateGearStartNumber = (optimal + good - idle) * mRPMRangeReciprocal;
  mState.perfectGearStartNumber = (optimal - perfect - idle) * mRPMRangeReciprocal;
  mState.perfectGearEndNumber = (optimal + perfect - idle) * mRPMRangeReciprocal;
  mState.earlyGearStartNumber = (optimal - good - mBands.LaunchWindowLeadupRPM - idle) * mRPMRangeReciprocal;
}

void GearChangeLogic::CalculateForRace() {
  const float redLine = mCar.Engine.RedLineRPM;
  const float idle = mCar.Engine.IdleRPM;
  const float band = mBands.GoodGearChangeBand;
  const float fraction = mBands.PerfectGearChangeBandFraction;
  // The perfect band has to end before the red line.
  if (mRPMForPerfectShift + band * fraction > redLine - 10.0f)
    mRPMForPerfectShift = redLine - 10.0f - band * fraction;
  // With the red line at 7000, a band of 400 and a fraction of 0.5, the shift point is at most
  // 6790: perfect then ends at 6890 and late starts at 6990. The lowered point is kept until the
  // next gear change.
  const float shift = mRPMForPerfectShift;
  const float good = 0.5f * band;
  const float perfect = 0.5f * band * fraction;
  mState.earlyGearStartNumber = (shift - good - mBands.LeadupToGearChangeWindow - idle) * mRPMRangeReciprocal;
  mState.goodGearStartNumber = (shift - good - idle) * mRPMRangeReciprocal;
  mState.perfectGearStartNumber = (shift - perfect - idle) * mRPMRangeReciprocal;
  mState.perfectGearEndNumber = (shift + perfect - idle) * mRPMRangeReciprocal;
  mState.lateGearStartNumber = (shift + good - idle) * mRPMRangeReciprocal;
}

// While the wheels spin the engine tells nothing, so the lights follow the speed.
void GearChangeLogic::CalculateWheelSpinStart() {
  const float topSpeed = mCar.TheoreticalMaxSpeedForThisGear * PhysicsConstants::METRES_SEC_TO_MPH;
  // In a gear that reaches 40 mph, 34 mph gives 0.85, which is perfect.
  mState.normalisedLightsNumber = Clamp01(mCar.SpeedMPH() / topSpeed);
  mState.earlyGearStartNumber = 0.5f;
  mState.goodGearStartNumber = 0.8f;
  mState.perfectGearStartNumber = 0.825f;
  mState.perfectGearEndNumber = 0.875f;
  mState.lateGearStartNumber = 0.9f;
}

void GearChangeLogic::CalculateChangeGearRating() {
  const float lights = mState.normalisedLightsNumber;
  mOldRegion = mRegion;
  // The flag keeps the rating late even when the revs fall back below the band; only EnterGear
  // clears it.
  if (lights > mState.lateGearStartNumber || mShouldShowLateMessage) {
    mRating = GearChangeRating::Late;
    mRegion = RPMRegion::Late;
  } else if (lights > mState.goodGearStartNumber) {
    mRating = mState.IsPerfect() ? GearChangeRating::Perfect : GearChangeRating::Good;
    mRegion = RPMRegion::Now;
  } else if (lights > mState.earlyGearStartNumber) {
    const float early = mState.earlyGearStartNumber;
    mRating = GearChangeRating::Early;
    // Ready is the last third of the way to the good band: with early at 0.4 and good at 0.5 it
    // starts above 0.466.
    mRegion = lights - early > (mState.goodGearStartNumber - early) * 0.66f ? RPMRegion::Ready
                                                                            : RPMRegion::NearlyReady;
  } else {
    mRating = GearChangeRating::VeryEarly;
    mRegion = RPMRegion::NotReady;
  }
  FireRPMRegionEvents();
}

void GearChangeLogic::RateLaunch() {
  if (mState.normalisedLightsNumber > mState.lateGearStartNumber)
    mRating = GearChangeRating::WheelspinLaunch;
  else if (mState.normalisedLightsNumber > mState.goodGearStartNumber)
    mRating = mState.IsPerfect() ? GearChangeRating::PerfectLaunch : GearChangeRating::GoodLaunch;
  else
    mRating = GearChangeRating::SlowLaunch;
}

// Once the red line was touched all lights stay on in this gear, and half a second later a change is late.
void GearChangeLogic::WatchRedLine() {
  if (RPMForLights() >= mCar.Engine.RedLineRPM) mRedlineTouched = true;
  if (!mRedlineTouched) return;
  mState.normalisedLightsNumber = kAllLights;
  mShiftTimer += CarPhysics::StepTime;
  if (mShiftTimer > kPerfectShiftTimeTolerance) mShouldShowLateMessage = true;
}

void GearChangeLogic::FireRPMRegionEvents() {
  if (mRegion != mOldRegion) FireEnterRPMRegionEvent(mRegion, !mCar.GearBox.IsInNeutral());
  mOldRegion = mRegion;
}

void GearChangeLogic::GearUp(bool isChangeFromNeutralToFirst) {
  EnterGear();
  FireGearChangeUpEvent(mRating);
  if (!isChangeFromNeutralToFirst) NumGearChanges++;
  Count(mRating);
  CalculateOptimalShiftPoint();
}

void GearChangeLogic::Count(GearChangeRating rating) {
  switch (rating) {
    case GearChangeRating::SlowLaunch:
    case GearChangeRating::GoodLaunch:
    case GearChangeRating::PerfectLaunch:
    case GearChangeRating::WheelspinLaunch:
      Launch = rating;
      DidGreatLaunch = rating == GearChangeRating::PerfectLaunch;
      break;
    case GearChangeRating::Early:
      NumEarlyChanges++;
      break;
    case GearChangeRating::Good:
      NumGoodChanges++;
      break;
    case GearChangeRating::Perfect:
      NumPerfectChanges++;
      break;
    case GearChangeRating::Late:
      NumLateChanges++;
      break;
    // These have no counter of their own, so NumGearChanges can be more than the sum of the other
    // counts.
    case GearChangeRating::VeryEarly:
    case GearChangeRating::NotSet:
      break;
  }
}

void GearChangeLogic::GearDown() {
  EnterGear();
  FireGearChangeDownEvent();
  CalculateOptimalShiftPoint();
}

void GearChangeLogic::CalculateOptimalShiftPoint() {
  const GearBox& gearBox = mCar.GearBox;
  if (gearBox.CurrentGear < 1) return;
  const float speed =
      gearBox.CalculatedOptimalGearChangeMPHArray()[static_cast<size_t>(gearBox.CurrentGear) - 1];
  // The speed at which to leave the gear, as engine RPM. For 60 mph on wheels of 0.3186 m that is
  // about 804 wheel RPM; ratios of 2.2 and 3.44 make it about 6087.
  mRPMForPerfectShift = PhysicsConstants::WheelRPMFromLinearSpeed(
                            mCar.TireData.WheelRadius, speed * PhysicsConstants::MPH_TO_METRES_SEC) *
                        gearBox.CombinedGearRatio();
}

std::pair<int, bool> GearChangeLogic::OutputState::CalculateNumberOfActiveLights() const {
  const float lights = normalisedLightsNumber;
  if (lights < 0) return {0, false};
  if (lights > lateGearStartNumber) return {numberOfBlueLights + 2, false};
  if (lights > goodGearStartNumber) return {numberOfBlueLights + 1, IsPerfect() && !inNeutralGear};
  // A NaN fails each comparison above and leaves here with no lights, before the conversion to an
  // integer.
  if (!(lights > earlyGearStartNumber)) return {0, false};
  // The blue lights split the early band evenly, and rounding up lights the first one as soon as
  // the band is entered. From 0.4 to 0.7 each has 0.1, so 0.55 lights two.
  const float share = (goodGearStartNumber - earlyGearStartNumber) / numberOfBlueLights;
  return {TruncateToInt(std::ceil((lights - earlyGearStartNumber) / share)), false};
}

float GearChangeLogic::OutputState::NormalisedToRevs(const CarPhysics& car, float normalisedRevs) {
  // Undoes the scaling of the lights; the clamp turns 1.5 into the red line and -1 into idle.
  return car.Engine.IdleRPM + (car.Engine.RedLineRPM - car.Engine.IdleRPM) * Clamp01(normalisedRevs);
}
