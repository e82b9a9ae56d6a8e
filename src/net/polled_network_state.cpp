/*
 * Polls the device for its network state and raises an event when that changes between offline and
 * online.
 */
#include "net/polled_network_state.h"

#include <utility>

#include "engine/object/time.h"

BasePlatform::eReachability PolledNetworkState::CachedValue() {
  constexpr double kSecondsBetweenCalls = 2;
  if (!mForcedOffline && Time::RealNow() >= mNextCall) {
    mNextCall = Time::RealNow() + kSecondsBetweenCalls;
    Set(BasePlatform::ActivePlatform().GetReachability());
  }
  return *mCachedValue;
}

void PolledNetworkState::ForceOffline() {
  mForcedOffline = true;
  Set(BasePlatform::eReachability::OFFLINE);
}

void PolledNetworkState::Set(BasePlatform::eReachability value) {
  constexpr auto kOffline = BasePlatform::eReachability::OFFLINE;
  // The first value counts as its own predecessor, so it raises no event. The new value is in
  // place before listeners are called.
  const BasePlatform::eReachability old = std::exchange(mCachedValue, value).value_or(value);
  if (old == kOffline && value != kOffline) JustCameOnline();
  if (old != kOffline && value == kOffline) JustWentOffline();
}
