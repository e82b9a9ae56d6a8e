// The clock for all that takes its time or lasts for a while: fuel, deliveries, hired help, offers. It goes on as
// time passes, whatever becomes of the computer's clock. Who turns that gains nothing, and who has a wrong one put
// right waits no longer for it.
//
//   arrival.dueTime = WaitClock::Now() + TimeSpan::FromSeconds(120);
//
// What it tells are no dates: those are VexaDateTime's. A player's profile stores them, together with the clock's
// own state, from which it goes on when the game is started again.
#pragma once

#include "core/vexa_date_time.h"
#include "engine/base/reflect.h"

class WaitClock {
 public:
  struct State {
    DateTime Time, ComputersTime;  // unset: nothing is known
    int ComputersStart = 0;
    int SecondsRunning = 0;  // since that start

    void VisitFields(FieldVisitor& fields) {
      fields("time", Time)("comp", ComputersTime)("boot", ComputersStart)("runs", SecondsRunning);
    }
  };

  static DateTime Now();
  static State Read();
  static void GoOnFrom(const State& state);

  // No wait ends later than its own length from now.
  static void Limit(DateTime& end, TimeSpan length) { end = std::min(end, Now() + length); }
};
