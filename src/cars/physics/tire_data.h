// What a car's record says of its tyres and driven axles.
#pragma once

#include "engine/base/curve.h"
#include "engine/base/reflect.h"

struct TireData {
  float WheelRadius = 0.3186f;  // metres
  float RollingFrictionCoefficient = 0.015f;
  float RoadFrictionCoefficient = 1.0f;
  float TireGripMax = 4000.0f;  // newtons that one driven tyre holds
  bool FrontAxleDriven = false;
  bool RearAxleDriven = true;
  Curve WheelSpinGripCurve;  // share of the grip that is left over wheelspin; none: all of it, always
  Curve
      RPMVsExtraWheelSpinCurve;  // extra wheelspin over the RPM of the launch, from idle to the true red line

  RECORD(WheelRadius, RollingFrictionCoefficient, RoadFrictionCoefficient, TireGripMax, FrontAxleDriven,
         RearAxleDriven, WheelSpinGripCurve, RPMVsExtraWheelSpinCurve)
};
