// The game's time. Scaled time stands still at scale 0; real time always goes on.
#pragma once

#include <cstdint>

class Time {
 public:
  static float Delta();  // of this frame, scaled; in a fixed step, the step
  static float RealDelta();
  static double Now();  // since the start, scaled; in a fixed step, the time of the steps
  static double RealNow();
  static uint64_t FrameCount();
  static uint64_t StepCount();
  static bool InFixedStep();

  static float Scale();
  static void SetScale(float scale);
  static float FixedDelta();  // 0.02 s; only slow motion changes it
  static void SetFixedDelta(float seconds);

 private:
  friend class Frame;
};
