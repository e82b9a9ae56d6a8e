// What the button of a popup does when its press is to be counted.
#pragma once

#include "core/metrics_log.h"
#include "engine/object/callback.h"

inline Callback<> Logs(Events event, const Callback<>& andThen = {}) {
  return Callback<>(nullptr, [event] { Log::AnEvent(event); }) += andThen;
}
