// The race clock of one car: when it reached 60, 100, 130 and 150 mph, and the quarter, half and whole mile.
#pragma once

#include <array>

#include "cars/physics/physics_constants.h"

class CarPhysics;

class SpeedMileStoneTimer {
 public:
  static constexpr std::array<float, 4> SpeedMilestones{60, 100, 130, 150};  // mph
  static constexpr float kNotYet = -1;

  explicit SpeedMileStoneTimer(const CarPhysics& car) : mCar(car) {}

  void Reset();  // the speeds at the marks stay
  void Begin();
  void OrderedUpdate();  // after each step

  float CurrentTime() const { return mTimer; }
  // Seconds from the first gear-up request, or kNotYet.
  const std::array<float, 4>& TimeToReachMilestone() const { return mTimeToReachMilestone; }
  float QuarterMileTime() const { return mQuarter.Time; }
  float HalfMileTime() const { return mHalf.Time; }
  // mph in the step in which the mark was passed.
  float SpeedAtQuarter() const { return mQuarter.Speed; }
  float SpeedAtHalf() const { return mHalf.Speed; }
  float SpeedAtMile() const { return mMile.Speed; }

  // How long before the end of this step the car passed a speed (mph) or a distance (metres).
  float CalculateTimeSinceSpeed(float speedMarker) const;
  float CalculateTimeSinceFinish(float distanceMarker) const;
  // Fills in the speeds still to come of a car whose finish was worked out (seconds, mph).
  void SetExtrapolatedFinish(float finishTime, float finishSpeed);

 private:
  struct Mark {
    float Distance;
    float Time = kNotYet;
    float Speed = 0;
  };
  void CheckMark(Mark& mark);

  const CarPhysics& mCar;
  std::array<float, 4> mTimeToReachMilestone{kNotYet, kNotYet, kNotYet, kNotYet};
  size_t mSpeedMileStoneIndex = 0;  // the next one
  float mTimer = 0;
  bool mStarted = false;
  Mark mQuarter{PhysicsConstants::QUARTER_MILE_DISTANCE};
  Mark mHalf{PhysicsConstants::HALF_MILE_DISTANCE};
  Mark mMile{PhysicsConstants::MILE_DISTANCE};
};
