// One bonus on respect points that the player has won, as the profile keeps it.
#pragma once

#include "engine/base/reflect.h"

struct RPMultiplierProfileData {
  float Multiplier = 0;            // 0.25 is 25 per cent
  int StartTime = 0, EndTime = 0;  // Unix times, once it has started
  bool ValidWindow = false;        // it has started
  float Duration = 0;              // minutes

  void VisitFields(FieldVisitor& fields) {
    fields("rmmu", Multiplier)("rmst", StartTime)("rmet", EndTime)("rmvw", ValidWindow)("rmmd", Duration);
  }
};
