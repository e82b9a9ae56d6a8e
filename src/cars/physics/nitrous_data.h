// What a car's record says of its nitrous, and of the super nitrous that some races allow.
#pragma once

#include "engine/base/reflect.h"

struct NitrousData {
  float Duration = 0.2f;  // seconds of one race
  float HorsePowerIncrease = 50.0f;
  bool IsContinuous = false;  // burns only while the button is held; otherwise until it is used up
  float SuperNitrousDuration = 0.0f;
  float SuperNitrousHorsePowerIncrease = 0.0f;
  float SuperNitrousExtraTyreGrip = 0.0f;  // newtons for each driven tyre

  RECORD(Duration, HorsePowerIncrease, IsContinuous, SuperNitrousDuration, SuperNitrousHorsePowerIncrease,
         SuperNitrousExtraTyreGrip)
};
