// How long something lasts that was bought for a time. The server's clock decides once it has told the time.
#pragma once

#include <algorithm>

#include "engine/base/date_time.h"

struct PaidTime {
  DateTime Expires;      // by the WaitClock
  DateTime ExpiresSync;  // by the server's; unset when it hadn't told the time

  void Start(int minutes);
  void Extend(int minutes);

  // Of so many minutes more, those that fit when nobody may have more than `most`.
  static int MinutesThatFit(int minutes, int left, int most) {
    return std::max(0, std::min(minutes, most - left));
  }

  TimeSpan Left() const;  // negative once it is over

 private:
  bool ServerDecides() const;
};
