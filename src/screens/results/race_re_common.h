// What the screens after a race share.
#pragma once

struct RaceReCommon {
  static inline bool JustFettledEngines = false;  // the mechanic's tuning was on in that race
};
