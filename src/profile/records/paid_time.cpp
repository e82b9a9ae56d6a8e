#include "profile/records/paid_time.h"

#include "core/wait_clock.h"
#include "net/server_synchronised_time.h"

static const ServerSynchronisedTime& Server() {
  return ServerSynchronisedTime::Instance();
}

bool PaidTime::ServerDecides() const {
  return ExpiresSync.IsSet() && Server().ServerTimeValid();
}
TimeSpan PaidTime::Left() const {
  return ServerDecides() ? ExpiresSync - Server().GetDateTime() : Expires - WaitClock::Now();
}

void PaidTime::Start(int minutes) {
  const TimeSpan time = TimeSpan::FromMinutes(minutes);
  Expires = WaitClock::Now() + time;
  ExpiresSync = Server().ServerTimeValid() ? Server().GetDateTime() + time : DateTime();
}
// Without the server's time its end isn't known any more, and the WaitClock decides from then on.
void PaidTime::Extend(int minutes) {
  const TimeSpan time = TimeSpan::FromMinutes(minutes);
  ExpiresSync = ServerDecides() ? ExpiresSync + time : DateTime();
  Expires += time;
}
