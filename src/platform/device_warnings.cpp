/*
 * Polls battery and memory in two endless routines, one for each, and raises the matching event
 * when an answer turns from fine to low.
 */
#include "platform/device_warnings.h"

#include "engine/base/background.h"
#include "platform/android_specific.h"
#include "platform/ios_events.h"

COMPONENT(DeviceWarnings)

void DeviceWarnings::OnStart() {
  StartRoutine(
      Watch(&AndroidSpecific::IsBatteryLow, &iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent));
  StartRoutine(Watch(&AndroidSpecific::IsMemoryLow, &iOSEvents::ApplicationDidRecieveMemoryWarningEvent));
}

Routine DeviceWarnings::Watch(const std::function<bool()>* isLow, Event<>* warning) {
  for (bool wasLow = false;;) {
    co_await RealSeconds(30);
    // Some machines take longer to answer than a frame may last.
    const Background<bool> answer(*isLow);
    co_await answer;
    // The exchange stores the new answer before the right side reads it: false, true, true, false,
    // true warns twice.
    if (!std::exchange(wasLow, answer.Result()) && wasLow) (*warning)();
  }
}
