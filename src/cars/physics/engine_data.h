// What a car's record says of its engine.
#pragma once

#include "engine/base/curve.h"
#include "engine/base/reflect.h"

struct EngineData {
  Curve BaseTorqueCurve;          // foot-pounds over RPM, from idle to the true red line
  float EngineRevRate = 4000.0f;  // RPM a second when the throttle is blipped in neutral
  float RevLimiterTime = 0.15f;   // seconds; the limiter cuts the throttle for a quarter of it

  RECORD(BaseTorqueCurve, EngineRevRate, RevLimiterTime)
};
