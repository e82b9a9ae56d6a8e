// Units of the car model: metres, seconds, kilograms and newtons, engine speed in RPM, torque in foot-pounds,
// and miles an hour only where a name says so.
#pragma once

struct PhysicsConstants {
  static constexpr float METRES_SEC_TO_MPH = 2.236f;
  static constexpr float METRES_SEC_TO_KPH = 3.5776f;
  static constexpr float MPH_TO_METRES_SEC = 0.44722718f;
  static constexpr float PI = 3.14159f;
  static constexpr float TWO_PI = 6.28318f;
  static constexpr float GRAVITY = 9.81f;
  static constexpr float AIR_DENSITY = 1.2f;
  static constexpr float EIGHTH_MILE_DISTANCE = 201.1625f;
  static constexpr float QUARTER_MILE_DISTANCE = 402.325f;
  static constexpr float HALF_MILE_DISTANCE = 804.65f;
  static constexpr float MILE_DISTANCE = 1609.3f;
  static constexpr float KILOMETRE_DISTANCE = 1000.0f;
  static constexpr float FOOT_POUNDS_TO_NEWTON_METRES = 1.355818f;
  static constexpr float NEWTON_METRES_TO_FOOT_POUNDS = 0.7375621f;
  static constexpr float TORQUE_HORSEPOWER_CONVERSION = 5252.0f;  // horsepower = RPM * foot-pounds / this
  static constexpr float RECIPROCAL_TORQUE_HORSEPOWER_CONVERSION = 0.00019040366f;
  static constexpr float KGS_TO_POUNDS = 2.2046225f;
  static constexpr float POUNDS_TO_KGS = 0.4535924f;
  static constexpr float INCHES_TO_METRES = 0.0254f;
  static constexpr float METRES_TO_INCHES = 39.37008f;

  static float WheelLinearSpeedFromRPM(float wheelRadius, float rpm) {
    return wheelRadius * rpm * 2.0f * PI / 60.0f;
  }
  static float WheelRPMFromLinearSpeed(float wheelRadius, float linearSpeed) {
    return linearSpeed * 60.0f / ((wheelRadius + wheelRadius) * PI);
  }
};
