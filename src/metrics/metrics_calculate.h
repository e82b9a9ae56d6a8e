// The numbers that go along with what is measured. This edition measures nothing.
//
// STAND-IN: there are no calculators.
#pragma once

class MetricsCalculate {
 public:
  static void SetTimeToNow() {}  // the time since the last event counts from here
};
