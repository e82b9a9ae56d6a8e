/*
 * Adds up step times from Begin on and notes when the car passes set speeds and distances. A
 * passing is noticed only at the end of a step, so the time since it happened is worked out and
 * taken off the clock.
 */
#include "cars/physics/speed_mile_stone_timer.h"

#include "cars/physics/car_physics.h"

void SpeedMileStoneTimer::Reset() {
  mStarted = false;
  mTimer = 0;
  mSpeedMileStoneIndex = 0;
  mTimeToReachMilestone.fill(kNotYet);
  mQuarter.Time = mHalf.Time = mMile.Time = kNotYet;
}

void SpeedMileStoneTimer::Begin() {
  mStarted = true;
  mTimer = 0;
}

void SpeedMileStoneTimer::OrderedUpdate() {
  if (!mStarted) return;
  mTimer += CarPhysics::StepTime;
  // One speed a step at most.
  if (mSpeedMileStoneIndex < SpeedMilestones.size() &&
      mCar.SpeedMPH() >= SpeedMilestones[mSpeedMileStoneIndex]) {
    mTimeToReachMilestone[mSpeedMileStoneIndex] =
        mTimer - CalculateTimeSinceSpeed(SpeedMilestones[mSpeedMileStoneIndex]);
    mSpeedMileStoneIndex++;
  }
  CheckMark(mQuarter);
  CheckMark(mHalf);
  CheckMark(mMile);
}

void SpeedMileStoneTimer::CheckMark(Mark& mark) {
  // Comparing with kNotYet makes each mark count once until Reset.
  if (mCar.DistanceTravelled < mark.Distance || mark.Time != kNotYet) return;
  mark.Time = mTimer - CalculateTimeSinceFinish(mark.Distance);
  mark.Speed = mCar.SpeedMPH();
}

float SpeedMileStoneTimer::CalculateTimeSinceSpeed(float speedMarker) const {
  // A second speed that was passed in one step is found a step later, when the car may no longer be gaining.
  const float gained = mCar.SpeedMS - mCar.PreviousFrameSpeedMS;
  if (gained <= 0) return 0;
  // Assumes even acceleration within the step: 0.1 m/s too fast after gaining 0.4 means a quarter
  // of a step ago.
  return (mCar.SpeedMS - speedMarker * PhysicsConstants::MPH_TO_METRES_SEC) / (gained / CarPhysics::StepTime);
}

float SpeedMileStoneTimer::CalculateTimeSinceFinish(float distanceMarker) const {
  // Takes the speed as constant: 2 m past the mark at 50 m/s is 0.04 s.
  return (mCar.DistanceTravelled - distanceMarker) / mCar.SpeedMS;
}

void SpeedMileStoneTimer::SetExtrapolatedFinish(float finishTime, float finishSpeed) {
  const float finishSpeedMS = finishSpeed * PhysicsConstants::MPH_TO_METRES_SEC;
  // One even acceleration up to the finish: from 40 m/s at 8 s to 50 m/s at 10 s it is 5 m/s²,
  // which puts 100 mph at about 8.94 s.
  const float acceleration = (finishSpeedMS - mCar.SpeedMS) / (finishTime - mTimer);
  while (mSpeedMileStoneIndex < SpeedMilestones.size() &&
         finishSpeed >= SpeedMilestones[mSpeedMileStoneIndex]) {
    const float milestone = SpeedMilestones[mSpeedMileStoneIndex] * PhysicsConstants::MPH_TO_METRES_SEC;
    mTimeToReachMilestone[mSpeedMileStoneIndex++] = finishTime - (finishSpeedMS - milestone) / acceleration;
  }
}
