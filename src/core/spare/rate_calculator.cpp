/*
 * Keeps running totals beside a queue, so that a rate or average needs no new summing.
 */
#include "core/spare/rate_calculator.h"

float RateCalculator::AddReading(float time, float amount) {
  const float rate = AddDelta(time - mPreviousTime, amount - mPreviousAmount);
  mPreviousTime = time;
  mPreviousAmount = amount;
  return rate;
}

float RateCalculator::AddDelta(float time, float amount) {
  mTotalTime += time;
  mTotalAmount += amount;
  // The totals already hold the new delta. The oldest leaves only if the rest still fills the
  // window: with a window of 2 and deltas of 1, the third makes 3 and the first goes.
  while (!mDeltas.empty() && mTotalTime - mDeltas.front().Time >= mWindow) {
    mTotalTime -= mDeltas.front().Time;
    mTotalAmount -= mDeltas.front().Amount;
    mDeltas.pop_front();
  }
  mDeltas.push_back({time, amount});
  return Rate();
}

float RollingAverage::AddValue(float value) {
  mTotal += value;
  while (static_cast<int>(mValues.size()) > mMaxValues) {
    mTotal -= mValues.front();
    mValues.pop_front();
  }
  mValues.push_back(value);
  return Average();
}
