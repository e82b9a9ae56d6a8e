// How fast something grows, over a window of time, and the average of the last values.
// Would be used by a sign that tells how fast a download goes.
#pragma once

#include <deque>

class RateCalculator {
 public:
  explicit RateCalculator(float window) : mWindow(window) {}

  float AddReading(float time, float amount);  // both counted from the start; gives the rate
  float AddDelta(float time, float amount);    // both since the last call
  float Rate() const { return mTotalTime == 0 ? 0 : mTotalAmount / mTotalTime; }

 private:
  struct Delta {
    float Time, Amount;
  };

  float mWindow;
  std::deque<Delta> mDeltas;  // the oldest first; together they last at least as long as the window
  float mTotalTime = 0, mTotalAmount = 0;
  float mPreviousTime = 0, mPreviousAmount = 0;
};

class RollingAverage {
 public:
  explicit RollingAverage(int maxValues) : mMaxValues(maxValues) {}

  float AddValue(float value);  // gives the average
  float Average() const { return mValues.empty() ? 0 : mTotal / static_cast<float>(mValues.size()); }

 private:
  int mMaxValues;
  std::deque<float> mValues;  // one more than the maximum: the newest comes on top
  float mTotal = 0;
};
