/*
 * Tells frame by frame whether the player has just mishandled a gear. Watch hands the new sample
 * to IsDue before storing it in mOld, so IsDue sees both sides of a change and judges lights and
 * revs by the frame before it. Forget empties that memory, and OnShown tells a watcher that its
 * hint is coming up.
 */
#include "race_scene/hints/gear_change_watchers.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float kQuickestSecondChange = 0.5f, kLongestOverLimit = 2.5f;  // seconds
constexpr float kLowestRevLimit = 0.95f;
constexpr float kNotAgainUntilRevsDrop = -1000000;

bool IsSpinning(const GearSample& car) {
  constexpr float kWheelSpinEpsilon = 0.1f;
  return car.WheelSpin > kWheelSpinEpsilon;
}

}  // namespace

bool GearChangeWatcher::Watch(const GearSample& now, IntelligentTutorialUsage& usage) {
  const bool isDue = IsDue(now, usage);
  mOld = now;
  return isDue;
}

bool IntelligentTutorialGearTooEarly::IsDue(const GearSample& now, IntelligentTutorialUsage&) {
  return HasChangedUp(now) && mOld.Gear >= 1 && HadFewLights();
}

bool IntelligentTutorialGearTwiceTooQuickly::IsDue(const GearSample& now, IntelligentTutorialUsage&) {
  mSinceChangeUp += now.Seconds;
  if (!HasChangedUp(now)) return false;
  // Any change up starts the time afresh, quick or not; the 120 it begins with keeps the first one
  // from counting as quick.
  const bool isQuick = std::exchange(mSinceChangeUp, 0) < kQuickestSecondChange;
  return isQuick && (mOld.Gear == 2 || mOld.Gear == 3) && HadFewLights();
}

bool IntelligentTutorialGearChangeDown::IsDue(const GearSample& now, IntelligentTutorialUsage&) {
  return now.Gear < mOld.Gear && !std::exchange(AlreadyDoneThisRace, true);
}

bool IntelligentTutorialGearTooLate::IsDue(const GearSample& now, IntelligentTutorialUsage& usage) {
  // LateRevs of 0.9 is raised to 0.95, while 0.97 stands.
  const bool wasOverLimit = !IsSpinning(mOld) && mOld.Revs > std::max(now.LateRevs, kLowestRevLimit);
  mSecondsOverLimit = wasOverLimit ? mSecondsOverLimit + now.Seconds : 0;
  if (wasOverLimit && IsSpinning(now)) mForgivesGear = true;

  bool isLate = !now.IsTopGear && mSecondsOverLimit > kLongestOverLimit;
  if (isLate) mForgivesRace = true;
  if (HasChangedUp(now) && mOld.Gear >= 1) {
    if (!wasOverLimit)
      ++usage.PassCount;
    else if (!mForgivesRace && !mForgivesGear)
      isLate = true;
  }
  if (now.Gear != mOld.Gear) mForgivesGear = false;
  return isLate && !mChangeDown.AlreadyDoneThisRace;
}

void IntelligentTutorialGearTooLate::OnShown(IntelligentTutorialUsage& usage) {
  usage.PassCount = 0;
  // So far below zero that only a frame under the limit, which sets it to 0, lets the time count
  // again.
  mSecondsOverLimit = kNotAgainUntilRevsDrop;
}

void IntelligentTutorialGearTooLate::Forget() {
  GearChangeWatcher::Forget();
  mSecondsOverLimit = 0;
  mForgivesRace = false;
}
