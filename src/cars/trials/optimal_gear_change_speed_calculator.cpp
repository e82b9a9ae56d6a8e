/*
 * Works out when to change up by comparing, at the same road speed, the wheel torque in the
 * present gear with that in the next. ChangeSpeed scans the rev range of one gear, and the two
 * public functions fill the gearbox's table with its results. The bad speeds are derived from the
 * good ones, so they replace them in the gearbox.
 */
#include "cars/trials/optimal_gear_change_speed_calculator.h"

#include "cars/physics/car_physics.h"

// The change speed (mph) out of a gear; its present one when the next gear never pulls better.
static float ChangeSpeed(const CarPhysics& car, int gear) {
  const Engine& engine = car.Engine;
  const GearBox& gearBox = car.GearBox;
  const float radius = car.TireData.WheelRadius;
  const float ratio = gearBox.GearRatio(gear) * gearBox.GearRatioFinal();
  const float nextRatio = gearBox.GearRatio(gear + 1) * gearBox.GearRatioFinal();
  // Stays a little under the red line, so that the change speed can be reached before the revs run
  // out.
  const float limit = engine.RedLineRPM - 15.0f;
  // n is the share of the way from idle to the true red line, tried in steps of a hundredth.
  for (float n = 0; n < 1.02f; n += 0.01f) {
    const float rpm = engine.IdleRPM + n * (engine.TrueRedLineRPM - engine.IdleRPM);
    // The next gear hasn't pulled better up to the limit, so the change comes at the limit itself.
    if (rpm > limit)
      return PhysicsConstants::WheelLinearSpeedFromRPM(radius, limit / ratio) *
             PhysicsConstants::METRES_SEC_TO_MPH;
    const float speed = PhysicsConstants::WheelLinearSpeedFromRPM(radius, rpm / ratio);
    // The wheels turn equally fast in both gears, so the revs scale with the ratios: 6000 RPM at a
    // ratio of 12 becomes 4000 at 8.
    const float nextRPM = nextRatio * PhysicsConstants::WheelRPMFromLinearSpeed(radius, speed);
    const float torque =
        CarPhysicsCalculations::EvaluateTorqueAtWheelAtThisRPM(engine.TorqueCurve, n, 0, ratio);
    const float nextTorque = CarPhysicsCalculations::EvaluateTorqueAtWheelAtThisRPM(
        engine.TorqueCurve, engine.GetNormlisedRPM(nextRPM), 0, nextRatio);
    if (nextTorque > torque) return speed * PhysicsConstants::METRES_SEC_TO_MPH;
  }
  return gearBox.CalculatedOptimalGearChangeMPHArray()[static_cast<size_t>(gear) - 1];
}

void OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(CarPhysics& car) {
  // Works on a copy, while ChangeSpeed may still read the old speeds from the gearbox. The top
  // gear has no next one, so the loop stops before it.
  std::vector<float> speeds = car.GearBox.CalculatedOptimalGearChangeMPHArray();
  for (int gear = 1; gear < car.GearBox.NumGears; gear++)
    speeds[static_cast<size_t>(gear) - 1] = ChangeSpeed(car, gear);
  car.GearBox.SetOptimalGearChangeMPHArray(std::move(speeds));
}

void OptimalGearChangeSpeedCalculator::CalculateBadGearChangeSpeeds(
    CarPhysics& car, const CarGearChangeLightRangesData& gearLights) {
  CalculateGearChangeSpeeds(car);
  const float radius = car.TireData.WheelRadius;
  std::vector<float> speeds = car.GearBox.CalculatedOptimalGearChangeMPHArray();
  for (int gear = 1; gear < car.GearBox.NumGears; gear++) {
    float& speed = speeds[static_cast<size_t>(gear) - 1];
    const float ratio = car.GearBox.GearRatio(gear) * car.GearBox.GearRatioFinal();
    // Goes from speed to revs, takes off four bands and goes back. With a band of 100, a change at
    // 6000 RPM and 90 mph moves to 5600 RPM and 84 mph.
    const float rpm = ratio * PhysicsConstants::WheelRPMFromLinearSpeed(
                                  radius, speed * PhysicsConstants::MPH_TO_METRES_SEC) -
                      4.0f * gearLights.GoodGearChangeBand;
    speed =
        PhysicsConstants::WheelLinearSpeedFromRPM(radius, rpm / ratio) * PhysicsConstants::METRES_SEC_TO_MPH;
  }
  car.GearBox.SetOptimalGearChangeMPHArray(std::move(speeds));
}
