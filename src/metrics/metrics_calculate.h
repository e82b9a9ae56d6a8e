// The numbers that go along with what is measured. This edition measures nothing.
#pragma once

class MetricsCalculate {
 public:
  static void SetTimeToNow() {}  // the time since the last event counts from here
};
