/*
 * Estimates a finish by holding the acceleration of the last step up to the line.
 */
#include "cars/physics/car_physics_calculations.h"

#include "cars/physics/car_physics.h"

float CarPhysicsCalculations::ExtrapolateApproximateFinishTime(const CarPhysics& car, bool isHalfMile,
                                                               float& finishSpeed) {
  // Kept above zero because the time is divided by it.
  const float acceleration =
      Clamp((car.SpeedMS - car.PreviousFrameSpeedMS) / CarPhysics::StepTime, 0.01f, 100.0f);
  const float distance =
      (isHalfMile ? PhysicsConstants::HALF_MILE_DISTANCE : PhysicsConstants::QUARTER_MILE_DISTANCE) -
      car.DistanceTravelled;
  // Solves distance = v t + a t^2 / 2: 40 m/s, 4 m/s^2 and 112.5 m left give (50 - 40) / 4 = 2.5
  // s.
  const float time =
      (std::sqrt(car.SpeedMS * car.SpeedMS + 2.0f * acceleration * distance) - car.SpeedMS) / acceleration;
  finishSpeed = (car.SpeedMS + acceleration * time) * PhysicsConstants::METRES_SEC_TO_MPH;
  return time + car.SpeedMileStoneTimer.CurrentTime();
}
