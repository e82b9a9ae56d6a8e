// A number whose digits roll, like those of a mechanical counter. Each digit's picture is a strip, 0 at the top.
#pragma once

#include "engine/object/component.h"

class Sprite;

class AnalogueNumber : public Component {
 public:
  void UpdateDigits();  // by a sixtieth of a second
  void UpdateUVs();
  float DigitPosition(size_t place) const { return mDigits.at(place).Position; }  // the units are 0

  int Value = 0;

 private:
  struct Digit {
    float Position = 0, Speed = 0;  // in digits, and digits for each step
    int Target = 0, TimesCrossed = 0;
  };
  void OnStart() override;
  void OnFrame() override;
  void Roll(Digit& digit, int target) const;
  float WayBetween(float position, int target) const;

  std::vector<Ref<Sprite>> DigitSprites;  // the units first
  int DigitsOnStrip = 10;
  float Inertia = 0.1f;  // the speed that a digit gains in a second
  float InertiaMax = 2;
  float vOffset = 0.008f;  // of the strip's height
  int BounceCount =
      1;  // how often a digit may pass its target. With 0 it rolls the way the whole number went.
  float LeadingZeroOpacity = 1;

  std::vector<Digit> mDigits;
  int mRollDirection = 0, mLastValue = 0;
  float mOwedSteps = 0;

  FIELDS(Component, DigitSprites, DigitsOnStrip, Inertia, InertiaMax, vOffset, BounceCount,
         LeadingZeroOpacity)
};
