#include "platform/device_warnings.h"

#include "engine/base/background.h"
#include "platform/desktop_activity.h"
#include "platform/ios_events.h"

COMPONENT(DeviceWarnings)

void DeviceWarnings::OnStart() {
  StartRoutine(Watch("isBatteryLow", &iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent));
  StartRoutine(Watch("isMemoryLow", &iOSEvents::ApplicationDidRecieveMemoryWarningEvent));
}

Routine DeviceWarnings::Watch(const char* isLow, Event<>* warning) {
  for (bool wasLow = false;;) {
    co_await RealSeconds(30);
    // Some machines take longer to answer than a frame may last.
    const Background<bool> answer([isLow] { return DesktopActivity::Call<bool>(isLow); });
    co_await answer;
    if (!std::exchange(wasLow, answer.Result()) && wasLow) (*warning)();
  }
}
