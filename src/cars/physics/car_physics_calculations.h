// Formulas of the car model that its off-line calculators share.
#pragma once

#include "cars/physics/in_game_curve.h"
#include "cars/physics/physics_constants.h"

class CarPhysics;

struct CarPhysicsCalculations {
  // m/s at the red line.
  static float CalculateTheoreticalTopSpeedForThisGear(float engineRedline, float combinedGearRatio,
                                                       float tireRadius) {
    return engineRedline / (combinedGearRatio * 60.0f) * PhysicsConstants::TWO_PI * tireRadius;
  }
  // Newton metres at the driven wheels.
  static float EvaluateTorqueAtWheelAtThisRPM(const InGameTorqueCurve& torqueCurve, float rpmNormalised,
                                              float extraTorqueInFootPounds, float combinedGearRatio) {
    return (torqueCurve.EvaluateYValueAtNormalisedXValue(rpmNormalised) + extraTorqueInFootPounds) *
           combinedGearRatio * PhysicsConstants::FOOT_POUNDS_TO_NEWTON_METRES;
  }
  // When a car that is still racing would cross the line, and how fast (mph).
  static float ExtrapolateApproximateFinishTime(const CarPhysics& car, bool isHalfMile, float& finishSpeed);
};
