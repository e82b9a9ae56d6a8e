// Goes on and off at an even pace, whatever the frame rate.
#pragma once

class Blinker {
 public:
  void Advance(float seconds, float halfPeriod) {
    for (mTimer += seconds; halfPeriod > 0 && mTimer > halfPeriod; mTimer -= halfPeriod) IsOn = !IsOn;
  }

  bool IsOn = false;

 private:
  float mTimer = 0;
};
