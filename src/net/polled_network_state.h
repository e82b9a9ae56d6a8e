// Whether there is a network. It may be asked every frame: the device itself is asked every two seconds at
// most.
#pragma once

#include "engine/object/event.h"
#include "platform/base_platform.h"

class PolledNetworkState {
 public:
  static inline Event<> JustCameOnline, JustWentOffline;

  static BasePlatform::eReachability CachedValue();
  static bool IsNetworkConnected() { return CachedValue() != BasePlatform::eReachability::OFFLINE; }
  static void ForceOffline();  // until the game ends

 private:
  static void Set(BasePlatform::eReachability value);

  static inline std::optional<BasePlatform::eReachability> mCachedValue;
  static inline double mNextCall = 0;  // in real time
  static inline bool mForcedOffline = false;
};
