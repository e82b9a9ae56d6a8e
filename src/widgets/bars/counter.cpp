/*
 * Moves a shown number to its target over time. CountTo fixes the start, the end and the duration
 * of a run, and Advance carries the shown number along it.
 */
#include "widgets/bars/counter.h"

#include <cmath>
#include <utility>

#include "economy/currency_utils.h"
#include "engine/base/maths.h"

int Counter::CountTo(int target, bool jump) {
  const bool isFirst = !std::exchange(mHasTarget, true);
  if (!isFirst && target == mTarget) return 0;
  const int change = isFirst ? 0 : target - mTarget;
  const float distance = std::fabs(static_cast<float>(target - mShown));
  const bool counts = !isFirst && !jump && distance > 0;
  // From 100 to 200 the distance is 100, so the run takes 1 + 2 = 3 digit times. With 0, the next
  // Advance lands on the target and still answers true.
  mDuration = counts ? CurrencyUtils::TimePerDigitOfValueAnimation * (1 + std::log10(distance)) : 0;
  mStart = mShown;
  mTarget = target;
  mTime = 0;
  mIsCounting = true;
  return change;
}

bool Counter::Advance(float seconds) {
  if (!mIsCounting) return false;
  mTime += seconds;
  mIsCounting = mTime < mDuration;
  // In doubles: a float doesn't hold every amount of a rich player.
  mShown = mIsCounting ? TruncateToInt(std::lerp(mStart, mTarget, mTime / mDuration)) : mTarget;
  return true;
}
